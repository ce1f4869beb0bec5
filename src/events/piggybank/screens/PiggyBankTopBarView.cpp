/*
 * Draws what the controller's states ask for: amount, clock, icon, lock and badge.
 * RefreshForNewPlayerData takes the clock and the amount from a bank and has to come before
 * UpdateState, which shows the clock only if that bank expires. Changes of amount all end in
 * SetDisplayAmount, which stores the new value at once and then either writes it or counts up to
 * it.
 */
#include "events/piggybank/screens/PiggyBankTopBarView.h"

#include "app/Quizora.h"
#include "data/settings/ABTests.h"
#include "events/piggybank/screens/PiggyBankIconController.h"
#include "lobby/features/FeatureManager.h"
#include "player/User.h"
#include "ui/ScreenKit.h"
#include "ui/animators/CyclingDisplay.h"
#include "ui/format/TextFormatter.h"
#include "ui/progress/SimpleClock.h"
#include "ui/tween/TweenHelper.h"

template <> struct Describe<PiggyBankTopBarView> {
    using Self = PiggyBankTopBarView;
    static constexpr std::string_view name = "PiggyBankTopBarView";
    static constexpr FieldList fields{
        Member<&Self::timer>,
        Field{"amount", &Self::bankAmount},
        Field{"badge", &Self::notificationBadge},
        Field{"icons", &Self::piggyIconController},
        Field{"fullDisplay", &Self::fullDisplayPanel},
        Member<&Self::cyclingDisplay>,
        Field{"lock", &Self::lockContainer},
        Member<&Self::lockLevel>,
        Field{"animator", &Self::piggyAnimator},
    };
};
template struct Registered<PiggyBankTopBarView>;

static std::string GemCountFormatter(std::int64_t amount) {
    return TranslationStore::Format("piggybank.topbar.gems_amount", {TextFormatter::Commas(amount)});
}

// The amount is not stored in the bank: it is the player's count of points items, converted to
// gems by the bank's storage.
void PiggyBankTopBarView::RefreshForNewPlayerData(Model::PiggyBankPlayerData const& bank) {
    InitializeTimer(bank);
    SetDisplayAmount(bank.Bank->PointStorage()->PiggyBankPointsInEquivalentHardCurrencyValue(
                         Quizora::User->ItemCount(ItemStore::PIGGY_BANK_POINTS)),
                     false, {});
}

void PiggyBankTopBarView::InitializeTimer(Model::PiggyBankPlayerData const& bank) {
    timerInitialized = bank.Expires();
    if (!timerInitialized) return;
    // The bank is captured by value, since the clock goes on asking after the caller's reference
    // may be gone.
    timer->Initialize([bank] { return bank.TimeRemaining(); });
    timer->StartTicking();
}

void PiggyBankTopBarView::InitializeLockState() {
    auto const feature = FeatureStore::Get(FeatureManager::PIGGY_BANK);
    lockLevel->SetText(TranslationStore::Format("level_abbr", {feature ? feature->UnlockLevel : 0}));
}

void PiggyBankTopBarView::UpdateState(bool showLock, bool showTimer, bool showAmount, bool showFull) {
    // A bank without an end shows no clock, even in states that want one.
    bool const clock = showTimer && timerInitialized;
    lockContainer->SetActive(showLock);
    timer->Owner().SetActive(clock);
    bankAmount->Owner().SetActive(showAmount);
    fullDisplayPanel->SetActive(showFull);
    // Only two visible displays can take turns. In CooldownState, for instance, the amount stands
    // alone and the cycling stops.
    clock&& showAmount ? cyclingDisplay->Play() : cyclingDisplay->Stop();
}

void PiggyBankTopBarView::UpdateIcon(PiggyBankViewState state) {
    // Outside the tuning test each state's icon becomes Control, and CurrentViewState then reports
    // Control too.
    currentViewState = ABTests::IsActive(ABTests::PIGGY_TUNING) ? state : PiggyBankViewState::Control;
    piggyIconController->UpdateIcon(currentViewState);
}

void PiggyBankTopBarView::DimPiggyBank(bool dim) { piggyIconController->PiggyImage()->SetAlpha(dim ? 0.5f : 1); }

void PiggyBankTopBarView::PlayIdle() { piggyAnimator->SetBool("Idle", true); }
void PiggyBankTopBarView::StopIdle() { piggyAnimator->SetBool("Idle", false); }

void PiggyBankTopBarView::TryToShowNotificationBadge() const {
    notificationBadge->SetActive(Model::PiggyBankPlayerDataStore::CanShowNotification());
}

void PiggyBankTopBarView::HideNotificationBadge() const { notificationBadge->SetActive(false); }

void PiggyBankTopBarView::ChangeDisplayAmount(std::int64_t change, bool animate, Callback onComplete) {
    // Adds to the value last set, not to the number on screen: while 100 counts to 150, a change
    // of 20 leads to 170.
    SetDisplayAmount(cachedAmount + change, animate, std::move(onComplete));
}

void PiggyBankTopBarView::SetDisplayAmount(std::int64_t amount, bool animate, Callback onComplete) {
    // The former target is the start of the new count, so in that example it runs from 150 to 170,
    // wherever the cancelled one stood.
    std::int64_t const from = std::exchange(cachedAmount, amount);
    // Has to come before the text is written below, or a running count would write over it.
    counting.Cancel();
    // While the view is inactive the value is set and the callback runs at once, so a caller that
    // waits for it is not held up.
    if (!animate || !ActiveAndEnabled()) {
        bankAmount->SetText(GemCountFormatter(amount));
        SafeInvoke(onComplete);
        return;
    }
    counting = TweenHelper::TweenCount(*bankAmount, from, amount, CHANGE_AMOUNT_ANIMATION_DURATION, GemCountFormatter);
    // The callback comes 1 + 0.3 = 1.3 seconds after the start, so the final number stands for a
    // moment before the state changes.
    Waiting::After(*this, CHANGE_AMOUNT_ANIMATION_DURATION + AFTER_ANIMATION_DURATION, std::move(onComplete));
}
