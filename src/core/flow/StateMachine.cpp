/*
 * Moves a machine between states by lending the current one a listener. TransitState cuts off and
 * tears down the old state, then sets up the new one, which may already move on during its own
 * set-up.
 */
#include "core/flow/StateMachine.h"

State State::Terminator;

void State::TransitChildMachineTo(State& destination) { SafeInvoke(transitionEventListener, destination); }

StateMachine::StateMachine(State& initial) { TransitState(initial); }

void StateMachine::TransitState(State& next) {
    bool const starting = !current;
    if (!starting) {
        // Cleared before TearDown, so a transition requested there goes nowhere.
        current->transitionEventListener = nullptr;
        current->TearDown();
    }
    current = next;
    if (HasTerminated()) return;
    next.transitionEventListener = [machine = Ref(*this)](State& destination) {
        if (machine) machine->TransitState(destination);
    };
    starting ? next.InitialStateSetUp() : next.TransitionSetUp();
}

void NonBranchingState::TransitionSetUp() {
    setup([state = Ref(*this)] {
        if (state) state->TransitChildMachineTo(*state->nextState);
    });
}

ImmediatelyConsumingState::ImmediatelyConsumingState(Callback work)
    : NonBranchingState([work = std::move(work)](Callback done) {
        work();
        done();
    }) {}
