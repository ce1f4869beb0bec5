/*
 * Chooses how the piggy bank's button looks and passes that choice to the view. GetValidState
 * reads the feature, the stored bank and the player, and refreshes the view's amount and timer
 * before it returns a state. That state then sets up the view and the button from its Look. An
 * animated change of amount goes through AnimateValueState and afterwards asks GetValidState
 * again. Initialize has to run before the button follows the bank, since it creates the state
 * machine.
 */
#include "events/piggybank/screens/PiggyBankTopBarController.h"

#include "app/Quizora.h"
#include "data/settings/ABTests.h"
#include "events/piggybank/screens/PiggyBankTopBarView.h"
#include "lobby/features/FeatureManager.h"
#include "player/User.h"
#include "ui/ScreenKit.h"
#include "ui/buttons/JButton.h"

template <> struct Describe<PiggyBankTopBarController> {
    static constexpr std::string_view name = "PiggyBankTopBarController";
    static constexpr FieldList fields{Member<&PiggyBankTopBarController::button>,
                                      Member<&PiggyBankTopBarController::view>};
};
template struct Registered<PiggyBankTopBarController>;

namespace BankStore = Model::PiggyBankPlayerDataStore;

void PiggyBankControllerState::InitialStateSetUp() {
    if (look.Lock) Controller.View().InitializeLockState();
    TransitionSetUp();
}

// A look without an icon, as AnimateValueState has, leaves both the icon and its opacity as they
// were.
void PiggyBankControllerState::TransitionSetUp() {
    PiggyBankTopBarView& view = Controller.View();
    Controller.SetPiggyBankInteractable(look.Interactable);
    if (look.Icon) {
        view.UpdateIcon(*look.Icon);
        view.DimPiggyBank(look.Dim);
    }
    view.UpdateState(look.Lock, look.Timer, look.Amount, look.Full);
    if (!look.CallsForAttention) return;
    view.PlayIdle();
    view.TryToShowNotificationBadge();
}

// Takes back only dimming, idle animation and badge. The lock, timer, amount and full panels need
// no undoing, because the next state's UpdateState sets all four.
void PiggyBankControllerState::TearDown() {
    if (look.Dim) Controller.View().DimPiggyBank(false);
    if (!look.CallsForAttention) return;
    Controller.View().StopIdle();
    Controller.View().HideNotificationBadge();
}

// A player outside the test still keeps a bank that has not expired.
bool PiggyBankTopBarController::IsEligibleForPiggyBank() {
    if (ABTests::IsActive(ABTests::PIGGY_BANK)) return true;
    auto const current = BankStore::Current();
    return current && !current->HasExpired();
}

void PiggyBankTopBarController::SetActiveIfEligible(bool value) const {
    Owner().SetActive(value && IsEligibleForPiggyBank());
}

void PiggyBankTopBarController::Initialize() {
    button->SetAction([this] { OnButtonClick(); });
    Listen(EventKeys::ShowPiggyBankModal, [this](auto const&) {
        view->HideNotificationBadge();
        BankStore::SilenceNotification();
    });
    // The former state's dimming, idle animation and badge would otherwise stay on the view when
    // the machine is replaced.
    if (stateMachine) stateMachine->CurrentState().TearDown();
    view->Initialize();
    // GetValidState runs first, as the argument, so timerInitialized is up to date before the new
    // machine can set up a state that reads it.
    stateMachine.emplace(GetValidState());
}

PiggyBankControllerState& PiggyBankTopBarController::GetValidState() {
    auto const feature = FeatureStore::Get(FeatureManager::PIGGY_BANK);
    if (!feature || !feature->Unlocked() || !feature->FilterCriteriaMet()) return LockedState;
    auto const current = BankStore::Current();
    auto const storage = current ? current->Bank->PointStorage() : nullptr;
    bool const canOpen = storage && storage->CanPurchase(*Quizora::User);
    // Being able to open the bank counts for more than its expiry: an expired bank that can still
    // be bought goes on to ReadyState or OverflowState.
    if (!canOpen && (!current || current->HasExpired())) {
        view->ChangeDisplayAmount(-view->DisplayedAmount(), false, {}); // the next bank begins with nothing
        return CooldownState;
    }
    // The bank exists here: canOpen needs a storage, which comes from a bank, and without canOpen
    // a missing bank has already led to CooldownState.
    view->RefreshForNewPlayerData(*current);
    if (!canOpen) return FillState;
    bool const full = ABTests::IsActive(ABTests::PIGGY_TUNING) && storage->UserReachedMaxPoints(*Quizora::User);
    return full ? OverflowState : ReadyState;
}

void PiggyBankTopBarController::SetPiggyBankInteractable(bool value) const { button->SetInteractable(value); }

// False is passed on in any state; true has an effect only when a machine exists and its state is
// neither of the two excluded ones. States are compared by address, as each is one member of this
// controller.
void PiggyBankTopBarController::SetPiggyBankInteractableIfStatesPermitted(bool value) const {
    auto const* state = stateMachine ? &stateMachine->CurrentState() : nullptr;
    SetPiggyBankInteractable(value && state && state != &LockedState && state != &CooldownState);
}

void PiggyBankTopBarController::ChangeDisplayAmount(std::int64_t change, bool animate, Callback onComplete) {
    if (!animate) return view->ChangeDisplayAmount(change, false, std::move(onComplete));
    // Remembered now, because the look of AnimateValueState switches the button off.
    bool const wasInteractable = button->Interactable();
    for (auto* const state : {&FillState, &ReadyState, &OverflowState}) state->TransitChildMachineTo(AnimateValueState);
    view->ChangeDisplayAmount(change, true, [this, wasInteractable, onComplete = std::move(onComplete)] {
        // GetValidState also sets the amount from the player's points, so the count ends on the
        // real value whatever change was passed in.
        AnimateValueState.TransitChildMachineTo(GetValidState());
        // The new state's look has just set the button by its own rule. A button that was off
        // before the count is switched off again here, even in FillState.
        SetPiggyBankInteractableIfStatesPermitted(wasInteractable);
        SafeInvoke(onComplete);
    });
}

void PiggyBankTopBarController::OnButtonClick() const {
    if (inputEnabled) EventManager::Trigger(EventKeys::ShowPiggyBankModal, {view->CurrentViewState(), {}});
}
