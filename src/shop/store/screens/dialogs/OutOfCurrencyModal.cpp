/*
 * Fills the dialog that tells a player which item is short, and wires the ways out of it.
 * Initialize sets texts and icon, then the clock for the free box, the rewarded ad and the
 * buttons, all from one data object. The closing actions answer with OnComplete and the store
 * button with GoToStore, while a watched ad passes OnComplete on to the reward dialog. The clock
 * is only prepared there and starts ticking in BeforeShow.
 */
#include "shop/store/screens/dialogs/OutOfCurrencyModal.h"

#include "events/giftboxes/free/MoneyPot.h"
#include "rewards/ItemNames.h"
#include "rewards/RewardPayloads.h"
#include "rewards/screens/items/ItemIconHelper.h"
#include "shop/ads/RewardedAdFacade.h"
#include "shop/ads/screens/RewardedAdButtonController.h"
#include "ui/ScreenKit.h"
#include "ui/format/TextFormatter.h"
#include "ui/progress/SimpleClock.h"

template <> struct Describe<OutOfCurrencyModal> {
    using Base = GenericModal;
    static constexpr std::string_view name = "OutOfCurrencyModal";
    static constexpr FieldList fields{
        Member<&OutOfCurrencyModal::title>,
        Member<&OutOfCurrencyModal::description>,
        Member<&OutOfCurrencyModal::iconSlot>,
        Member<&OutOfCurrencyModal::timerContainer>,
        Member<&OutOfCurrencyModal::replenishText>,
        Member<&OutOfCurrencyModal::replenishClock>,
        Member<&OutOfCurrencyModal::rewardedAdButton>,
        Member<&OutOfCurrencyModal::rewardedAdLabel>,
        Member<&OutOfCurrencyModal::storeButton>,
        Member<&OutOfCurrencyModal::dismissButton>,
    };
};
template struct Registered<OutOfCurrencyModal>;

using Services::AdService::AdFacades::RewardedAdFacade;

void OutOfCurrencyModal::Initialize(Data const& data) {
    std::string const& lacking = data.Item.ItemReference;
    bool const coins = lacking == ItemStore::SOFT_CURRENCY;
    auto const item = ItemStore::Get(lacking);
    // An item that the store does not know is named by its raw reference, so the title is never
    // without a name.
    title->SetText(TranslationStore::Format("out_of_currency_modal.title",
                                            {item ? ItemNameHelper::GetItemNameInSentence(*item) : lacking}));
    description->SetText(data.Description);
    ItemIconHelper::Instance().SetIcon(*iconSlot, {data.Item, true, coins ? ItemIconHelper::HEAP : ""});
    iconSlot->Owner().SetActive(data.ToggleIcon);

    timerContainer->SetActive(data.ToggleTimerSection);
    InitializeClock(coins);
    InitializeRewardedAd(data);

    Owe(data.OnComplete);
    // Close button, back button and dismiss button share this callback, so they all end the dialog
    // in the same way.
    Callback const close = [this, onComplete = data.OnComplete] { Answer(onComplete); };
    SetCloseAndBackButtonAction(close);
    dismissButton->SetAction(close);
    // Exactly one of the dismiss and store buttons is visible, as both follow the same question
    // with opposite signs.
    dismissButton->SetActive(!data.ShowGoToStoreButton());
    storeButton->SetAction([this, goToStore = data.GoToStore] { Answer(goToStore); });
    storeButton->SetActive(data.ShowGoToStoreButton());
}

void OutOfCurrencyModal::InitializeClock(bool forCoins) {
    auto const remaining = [this, forCoins] {
        // Only coins have a waiting time; for anything else it is zero, which selects the
        // "bank_ready" text and hides the clock.
        TimeSpan const left = forCoins ? Model::MoneyPot::TimeRemaining() : TimeSpan();
        replenishText->SetText(TranslationStore::GetText(left > TimeSpan() ? "out_of_currency_modal.free_mystery_box_in"
                                                                           : "out_of_currency_modal.bank_ready"));
        return left;
    };
    // The call also writes the text as a side effect, so the text is right even if the clock never
    // ticks.
    replenishClock->Owner().SetActive(remaining() > TimeSpan());
    replenishClock->Initialize(
        remaining, [this] { return !replenishClock->ActiveAndEnabled(); }, true);
}

void OutOfCurrencyModal::BeforeShow() {
    // InitializeClock decides on the clock without regard to ToggleTimerSection, hence both
    // questions.
    if (timerContainer->ActiveSelf() && replenishClock->Owner().ActiveSelf()) replenishClock->StartTicking();
}

void OutOfCurrencyModal::InitializeRewardedAd(Data const& data) {
    rewardedAdButton->Initialize("lobby", "pop-up",
                                 [this, onComplete = data.OnComplete] { OnRewardedAdWatched(onComplete); });
    rewardedAdButton->ToggleForceHidden(!data.ToggleRewardedAds);
    // Eligibility is asked only if the data wants ads at all.
    rewardedAdButton->Owner().SetActive(data.ToggleRewardedAds && rewardedAdButton->EligibleForAdAsideFromAdLimit());
    rewardedAdLabel->SetText(TranslationStore::GetText("store.free_coins") + " +" +
                             TextFormatter::Cash(RewardedAdFacade::AdSoftCurrency().Amount()));
}

void OutOfCurrencyModal::OnRewardedAdWatched(Callback onComplete) {
    // Answers with an empty callback because the caller's turn has not come yet: OnComplete
    // travels with the claim dialog below. Answering with it here would run it twice.
    Answer({});
    // The coins are granted while the event's data is being built, thus before any listener opens
    // the claim dialog.
    EventManager::Trigger(EventKeys::ShowItemClaimModal,
                          {.Title = TranslationStore::GetText("item_claim_modal.title.rewarded_ad"),
                           .GrantedRewards = RewardedAdFacade::GrantAdSoftCurrency("pop-up"),
                           .OnComplete = std::move(onComplete)});
}
