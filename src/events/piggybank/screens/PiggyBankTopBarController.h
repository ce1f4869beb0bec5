// The piggy bank's button in the top bar. Its states say how it looks and whether it can be pressed.
#pragma once
#include "core/flow/EventListeningBehaviour.h"
#include "core/flow/StateMachine.h"
#include "events/piggybank/PiggyBankPayloads.h"

class JButton;
class PiggyBankTopBarController;
class PiggyBankTopBarView;

class PiggyBankControllerState : public State {
public:
    struct Look {
        bool Interactable = false;
        std::optional<PiggyBankViewState> Icon; // none: as it was
        bool Lock = false, Timer = false, Amount = false, Full = false;
        bool Dim = false;
        bool CallsForAttention = false; // it can be opened
    };
    PiggyBankControllerState(PiggyBankTopBarController& controller, Look look)
        : Controller(controller)
        , look(look) {}

    void InitialStateSetUp() override;
    void TransitionSetUp() override;
    void TearDown() override;
    using State::TransitChildMachineTo;

private:
    PiggyBankTopBarController& Controller;
    Look look;
};

class PiggyBankTopBarController : public EventListeningBehaviour {
public:
    static bool IsEligibleForPiggyBank();
    void SetActiveIfEligible(bool value) const;

    // Also for each new bank.
    void Initialize();
    void SetPiggyBankInteractable(bool value) const;
    // Never while it is locked or has nothing to show.
    void SetPiggyBankInteractableIfStatesPermitted(bool value) const;
    // Whether a tap opens the bank's dialog, however the button looks.
    void ToggleInput(bool enable) { inputEnabled = enable; }
    // In gems.
    void ChangeDisplayAmount(std::int64_t change, bool animate, Callback onComplete = {});

    PiggyBankTopBarView& View() const { return *view; }

private:
    friend struct Describe<PiggyBankTopBarController>;
    PiggyBankControllerState& GetValidState();
    void OnButtonClick() const;

    Ref<JButton> button;
    Ref<PiggyBankTopBarView> view;
    bool inputEnabled = true;

    using enum PiggyBankViewState;
    PiggyBankControllerState LockedState{*this, {.Icon = Empty, .Lock = true, .Dim = true}};
    PiggyBankControllerState FillState{*this, {.Interactable = true, .Icon = Empty, .Timer = true, .Amount = true}};
    PiggyBankControllerState ReadyState{
        *this, {.Interactable = true, .Icon = Filled, .Timer = true, .Amount = true, .CallsForAttention = true}};
    PiggyBankControllerState OverflowState{*this,
                                           {.Interactable = true,
                                            .Icon = Overflowing,
                                            .Timer = true,
                                            .Amount = true,
                                            .Full = true,
                                            .CallsForAttention = true}};
    PiggyBankControllerState CooldownState{*this, {.Icon = Empty, .Amount = true, .Dim = true}};
    PiggyBankControllerState AnimateValueState{*this, {.Amount = true}};
    std::optional<StateMachine> stateMachine;
};
