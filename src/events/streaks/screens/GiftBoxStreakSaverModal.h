// After a defeat: the streak can still be kept, for gems.
#pragma once
#include "events/streaks/GiftBoxStreakModalData.h"
#include "ui/dialogs/GenericModal.h"

class GiftBoxStreakEventLadderController;
class ItemAmountDisplay;

class GiftBoxStreakSaverModal : public GenericModal {
public:
    using Data = GiftBoxStreakSaverModalData;

    void Initialize(Data const& shown);

protected:
    void OnShowComplete() override;
    void OnHideComplete() override;

private:
    friend struct Describe<GiftBoxStreakSaverModal>;

    void SaveStreak();
    // Static, since the request to the store depends on nothing this dialog holds.
    static void OpenMiniStore();

    Ref<GiftBoxStreakEventLadderController> giftBoxStreakEventLadderController;
    Ref<Text> titleText;
    Ref<JButton> saveStreakButton;
    // Kept because the button actions and OnClose are used long after Initialize has returned.
    Data data;
    // Turns false at the first press without enough gems and stays so until the next Initialize.
    bool hasEnoughWithoutPurchase = true;
};
