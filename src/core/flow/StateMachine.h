// Something that is in one of several states at a time, where each state knows how to set itself up, how to clean up,
// and which state comes next: a piggy bank in the top bar, a daily deal, a locked stage.
#pragma once
#include "core/Callback.h"
#include "engine/objects/Ref.h"

class State : public Referable {
public:
    // A machine that enters it has ended.
    static State Terminator;

    // The machine starts in this state.
    virtual void InitialStateSetUp() { TransitionSetUp(); }
    // The machine comes from another state.
    virtual void TransitionSetUp() {}
    virtual void TearDown() {}

protected:
    // Nothing happens when the machine has left this state.
    void TransitChildMachineTo(State& destination);

private:
    friend class StateMachine;
    std::function<void(State&)> transitionEventListener;
};

// The owner keeps the states and the machine.
class StateMachine : public Referable {
public:
    explicit StateMachine(State& initial);

    State& CurrentState() const { return *current; }
    bool IsRunning() const { return !HasTerminated(); }
    bool HasTerminated() const { return current == &State::Terminator; }

    // States move on by themselves; this forces the machine into one.
    void TransitState(State& next);

private:
    Ref<State> current;
};

// A state that waits for one piece of work and then goes to the one state behind it.
class NonBranchingState : public State {
public:
    // `work` gets the callback to call when the work is done.
    explicit NonBranchingState(std::function<void(Callback)> work)
        : setup(std::move(work)) {}

    // Without one the machine ends here.
    void SetNextState(State& next) { nextState = next; }
    void TransitionSetUp() final;

private:
    std::function<void(Callback)> setup;
    Ref<State> nextState = Terminator;
};

// Does something and is done.
class ImmediatelyConsumingState : public NonBranchingState {
public:
    explicit ImmediatelyConsumingState(Callback work);
};
