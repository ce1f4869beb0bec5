/*
 * Fills three dialogs and wires their buttons. The popup reads the player's current bank for its
 * text and clock, the info dialog just closes and reports that it appeared, and the pre-warmer
 * leads its claim, close and back actions into one grant. That grant shows the reward view if
 * something was given, and only then dismisses the dialog.
 */
#include "events/piggybank/screens/PiggyBankDialogs.h"

#include "events/piggybank/PiggyBankPlayerDataStore.h"
#include "events/piggybank/PiggyBankPreWarmerScheduler.h"
#include "rewards/RewardPayloads.h"
#include "services/analytics/reports/ShopReports.h"
#include "ui/ScreenKit.h"
#include "ui/progress/SimpleClock.h"

template <> struct Describe<PiggyBankPopupModal> {
    using Base = GenericModal;
    static constexpr std::string_view name = "PiggyBankPopupModal";
    static constexpr FieldList fields{Member<&PiggyBankPopupModal::infoButton>,
                                      Member<&PiggyBankPopupModal::description>, Member<&PiggyBankPopupModal::timer>};
};
template struct Registered<PiggyBankPopupModal>;

template <> struct Describe<PiggyBankInfoModal> {
    using Base = GenericModal;
    static constexpr std::string_view name = "PiggyBankInfoModal";
    static constexpr FieldList<> fields{};
};
template struct Registered<PiggyBankInfoModal>;

template <> struct Describe<PiggyBankPreWarmerModal> {
    using Base = GenericModal;
    using Self = PiggyBankPreWarmerModal;
    static constexpr std::string_view name = "PiggyBankPreWarmerModal";
    static constexpr FieldList fields{Member<&Self::rewardQuantity>, Member<&Self::claimButton>,
                                      Field{"gemIcon", &Self::claimButtonHardCurrencyIcon}};
};
template struct Registered<PiggyBankPreWarmerModal>;

void PiggyBankPopupModal::Initialize(PiggyBankPopupModalData const& data) {
    SetCloseAndBackButtonAction([this, onClose = data.OnClose] { Dismiss(onClose); });
    infoButton->SetAction([] { EventManager::Trigger(EventKeys::ShowPiggyBankInfoModal, PiggyBankInfoModalData{}); });
    auto const current = Model::PiggyBankPlayerDataStore::Current();
    // Without a current bank the dialog can still be closed, but text and clock stay as they were.
    if (!current) return;
    auto const storage = current->Bank->PointStorage();
    // The text names the least worth at which the bank can be broken, in hard currency: 1000
    // required points at a rate of 100 read as 10.
    description->SetText(TranslationStore::Format(
        "piggybank.popup_modal.description",
        {storage->PiggyBankPointsInEquivalentHardCurrencyValue(storage->PointsRequiredToUse)}));
    timer->Owner().SetActive(current->Expires());
    if (!current->Expires()) return;
    // The clock asks again while it ticks, long after `current` has gone, so the function holds
    // its own copy of the bank's data.
    timer->Initialize([bank = *current] { return bank.TimeRemaining(); });
    timer->StartTicking();
}

void PiggyBankInfoModal::Initialize(PiggyBankInfoModalData const& data) {
    SetCloseAndBackButtonAction([this, onClose = data.OnClose] { Dismiss(onClose); });
}

void PiggyBankInfoModal::OnShowComplete() { QuizoraLogger::PiggyBankHelpModalAppear(); }

void PiggyBankPreWarmerModal::Initialize(Data const& newData) {
    data = newData;
    rewardQuantity->SetText(NumberText(data.Reward.Amount()));
    claimButton->SetInteractable(true);
    claimButton->SetAction([this] { GrantReward(); });
    SetCloseAndBackButtonAction([this] { GrantReward(); });
}

void PiggyBankPreWarmerModal::GrantReward() {
    // The button's state is also the lock. Close and back come here without the button, so a
    // second call during the grant has to stop at this line.
    if (!claimButton->Interactable()) return;
    claimButton->SetInteractable(false);
    // `OnComplete` is taken out of `data` as it is used, so a second run would find it empty.
    Callback const leave = WhileAlive(*this, [this] { Dismiss(std::exchange(data.OnComplete, {})); });
    auto const granted = PiggyBankPreWarmerScheduler::GrantOnce(data.Reward);
    // Nothing was granted, so there is no reward view whose closing could run `leave`; it must run
    // here.
    if (!granted) return leave();
    EventManager::Trigger(
        EventKeys::ShowObtainRewardsView,
        {.GrantedRewards = *granted, .OnClose = leave, .CurrencyLayoutRect = claimButtonHardCurrencyIcon});
}
