/*
 * Switches the panel between a countdown and a collect button, depending on whether the MoneyPot
 * is ready. UpdateDisplay redraws everything but the VIP badge from the current state, so the
 * event listeners, the clock's callback, OnEnable and Collect can call it at any time. Collect
 * claims the box and passes its rewards on to the view that opens it.
 */
#include "events/giftboxes/screens/banners/FreeCoins.h"

#include "app/Quizora.h"
#include "core/flow/keys/RewardKeys.h"
#include "core/flow/keys/ShopKeys.h"
#include "core/flow/keys/UtilitiesEventKeys.h"
#include "core/time/QzoSystemTime.h"
#include "data/settings/ABTests.h"
#include "events/giftboxes/BoxPayloads.h"
#include "events/giftboxes/free/FreeGiftboxStreak.h"
#include "events/giftboxes/free/MoneyPot.h"
#include "events/giftboxes/screens/BoxPlacement.h"
#include "events/giftboxes/screens/banners/FreeBoxProgressSegment.h"
#include "lobby/tutorial/FTUEManager.h"
#include "services/analytics/QuizoraLogger.h"
#include "shop/vip/VIPBenefitsHelper.h"
#include "ui/ScreenKit.h"
#include "ui/buttons/JButton.h"
#include "ui/dialogs/OfflineModalData.h"
#include "ui/progress/SimpleClock.h"

template <> struct Describe<View::FreeCoins> {
    using Self = View::FreeCoins;
    static constexpr std::string_view name = "FreeCoins";
    static constexpr FieldList fields{
        Member<&Self::unclaimablePanel>,
        Member<&Self::claimablePanel>,
        Member<&Self::buttonText>,
        Member<&Self::collectButton>,
        Member<&Self::clock>,
        Member<&Self::boxInstantiator>,
        Member<&Self::finalSegmentBackground, Optional>,
        Member<&Self::segmentInstantiator, Optional>,
        Member<&Self::boxInfoText, Optional>,
        Member<&Self::vipBadge, Optional>,
    };
};
template struct Registered<View::FreeCoins>;

namespace View {

void FreeCoins::Initialize(std::string const& loggingLocation, Callback onSuccessfulCollect) {
    // The clock needs its callback before UpdateDisplay below may start it ticking.
    clock->Initialize([this] { return CheckTime(); });
    Listen(EventKeys::OnVipStatusChanged, [this](bool) { UpdateVipBadge(); });
    Listen(UtilitiesEventKeys::ServerTimeStateChange, [this](TimeSpan) { UpdateDisplay(); });
    // The box may have been collected at another panel.
    Listen(EventKeys::BoxOpenViewBegin, [this] { UpdateDisplay(); });
    UpdateVipBadge();
    SetCollectAction(loggingLocation, std::move(onSuccessfulCollect));
    UpdateDisplay();
    initialized = true;
}

void FreeCoins::OnEnable() {
    // Being enabled before Initialize has run must not draw anything, as the clock has no callback
    // yet.
    if (initialized) UpdateDisplay();
}

void FreeCoins::SetCollectAction(std::string const& location, Callback onSuccessfulCollect) {
    // The button keeps its own copies of the location and the callback, so each press can hand a
    // fresh callback to Collect, which moves it away.
    collectButton->SetAction([=, this] { Collect(location, onSuccessfulCollect); });
}

void FreeCoins::UpdateDisplay() {
    bool const ready = Model::MoneyPot::IsReady();
    buttonText->SetText(TranslationStore::GetText(ready ? "free_coins.collect" : "free_coins.getcoins"));
    unclaimablePanel->SetActive(!ready);
    claimablePanel->SetActive(ready);
    clock->Owner().SetActive(!ready);
    collectButton->SetActive(ready);
    PlaceBox(*boxInstantiator, Model::MoneyPot::NextBoxReference()).PlayBoxPeekRightAnimation(ready);
    // This is the default text; InstantiateSegments replaces it when there is a streak bonus to
    // work towards.
    SetInfo("gift_box.basic.info");
    if (ABTests::IsActive(ABTests::FREE_BOX_STREAK) && finalSegmentBackground && segmentInstantiator)
        InstantiateSegments();
    ready ? clock->StopTicking() : clock->StartTicking();
}

void FreeCoins::UpdateVipBadge() {
    if (vipBadge) vipBadge->SetActive(VIPBenefitsHelper::EligibleForFasterFreeBox());
}

void FreeCoins::InstantiateSegments() {
    // UpdateDisplay runs many times, so the old segments go first or the row would grow with each
    // call.
    segmentInstantiator->DestroyAllObjects();
    auto const streak = Model::FreeGiftboxStreak::Instance();
    auto const bonus = streak->CurrentStreakBonus();
    if (!bonus) return;
    int const claimed = streak->Streak();
    // With a bonus at 5 and 4 boxes claimed, the next box is the fifth and so the final one. With
    // 2 claimed, steps 0 and 1 are full, step 2 pulses, and steps 3 and 4 are empty.
    bool const isFinal = claimed + 1 == bonus->Streak;
    finalSegmentBackground->SetActive(isFinal);
    SetInfo(isFinal ? "super_mystery_box.info" : "free_mystery_box.info");
    for (int step = 0; step < bonus->Streak; ++step)
        segmentInstantiator->InstantiateOneOfMany<FreeBoxProgressSegment>()->UpdateFill(isFinal, claimed < step,
                                                                                        claimed == step);
}

void FreeCoins::SetInfo(std::string_view textKey) {
    if (boxInfoText) boxInfoText->SetText(TranslationStore::GetText(textKey));
}

TimeSpan FreeCoins::CheckTime() {
    if (!Model::MoneyPot::IsReady()) return Model::MoneyPot::TimeRemaining();
    // The wait has ended, so the redraw swaps the countdown for the button and stops the clock
    // that asked.
    UpdateDisplay();
    return {};
}

void FreeCoins::Collect(std::string const& location, Callback onOpened) {
    // Without the server's time the player gets the offline modal, except during the tutorial,
    // which may go on without it.
    if (!QzoSystemTime::HasServerTime() && !FTUEManager::IsActive())
        return EventManager::Trigger(EventKeys::ShowOfflineModal, {.Source = "bank_button"});
    QuizoraLogger::UIEvent("free_gift_collect_button_click", EventData().SetQuantity(1));
    if (auto const box = Model::MoneyPot::ClaimNext(*Quizora::User, location))
        EventManager::Trigger(EventKeys::ShowBoxOpenView, {.GrantedRewards = *box, .OnClose = std::move(onOpened)});
    // Redraws even when ClaimNext gave no box, so the button again matches the real state.
    UpdateDisplay();
}

}
