// The second chance after a miss that would end a streak. It shows what is at stake.
#pragma once
#include "events/streaks/GiftboxStreakEventLadder.h"
#include "match/screens/dialogs/TryAgainLifelineModal.h"

class GiftBoxStreakEventLadderController;

class GiftBoxStreakTryAgainLifelineModal : public TryAgainLifelineModal {
public:
    void Initialize(GiftboxStreakEventLadder const& ladder, int currentTierIndex, Data const& data);

protected:
    std::string TitleString() const override;
    std::string InfoString() const override;
    void UpdateModalText() override;
    void OnShowComplete() override;

private:
    friend struct Describe<GiftBoxStreakTryAgainLifelineModal>;

    std::string SuggestionString() const;

    Ref<Text> suggestionText;
    Ref<GiftBoxStreakEventLadderController> ladderController;
    std::string eventName;
};
