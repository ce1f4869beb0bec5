// After a match: where it has taken the player on the ladder of his streak. It closes by itself.
#pragma once
#include "events/streaks/GiftBoxStreakModalData.h"
#include "ui/dialogs/GenericModal.h"

class GiftBoxStreakEventLadderController;

class GiftBoxStreakRankChangeModal : public GenericModal {
public:
    using Data = GiftBoxStreakRankChangeModalData;

    void Initialize(Data const& shown);
    bool HideWhenOtherModalShowsOnTop() const override { return false; }

protected:
    void OnShowComplete() override;

private:
    friend struct Describe<GiftBoxStreakRankChangeModal>;

    Ref<GiftBoxStreakEventLadderController> giftboxStreakEventLadderController;
    Ref<Text> titleText;
    Ref<SceneObject> winningTopper;
    Ref<SceneObject> losingTopper;
    Data data;
};
