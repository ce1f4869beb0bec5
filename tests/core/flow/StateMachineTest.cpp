/*
 * Checks the order in which a state machine leaves and enters states, and that a state can move it
 * only while it is the current one. Noted states write to a shared log, "+" on entering and "-" on
 * leaving; the other tests use states that run a piece of work and then move on.
 */
#include "core/flow/StateMachine.h"

#include <gtest/gtest.h>

class Noted : public State {
public:
    Noted(std::string itsName, std::string& sharedLog)
        : name(std::move(itsName))
        , log(sharedLog) {}
    void InitialStateSetUp() override {
        log += "start ";
        State::InitialStateSetUp();
    }
    void TransitionSetUp() override {
        log += "+" + name + " ";
        // With a follower set, the state moves on while it is still being entered.
        if (following) MoveTo(*following);
    }
    void TearDown() override {
        log += "-" + name + " ";
        MoveTo(*this); // Has no effect any more.
    }
    void MoveTo(State& next) { TransitChildMachineTo(next); }

    State* following = nullptr;

private:
    std::string name;
    std::string& log;
};

TEST(StateMachine, LeavesOneStateBeforeItEntersTheNext) {
    std::string log;
    Noted a("a", log), b("b", log);
    StateMachine machine(a);
    a.MoveTo(b);
    a.MoveTo(a); // Left long ago.
    // Moving to itself is a full change: the state is left and entered again, giving "-b +b".
    b.MoveTo(b);
    EXPECT_EQ(log, "start +a -a +b -b +b ");
    EXPECT_EQ(&machine.CurrentState(), &b);

    a.following = &State::Terminator;
    machine.TransitState(a);
    EXPECT_TRUE(machine.HasTerminated());
    // A terminated machine can be started again, and "start" is not logged a second time.
    machine.TransitState(b);
    EXPECT_TRUE(machine.IsRunning());
    EXPECT_EQ(log, "start +a -a +b -b +b -b +a -a +b ");
}

TEST(StateMachine, WorkMovesAStateToTheOneBehindIt) {
    Callback done;
    int runs = 0;
    NonBranchingState waits([&](Callback finished) { done = finished; });
    ImmediatelyConsumingState passes([&] { ++runs; });
    passes.SetNextState(waits);
    StateMachine machine(passes);
    EXPECT_EQ(runs, 1);
    EXPECT_EQ(&machine.CurrentState(), &waits);
    done();
    EXPECT_TRUE(machine.HasTerminated());
    machine.TransitState(passes);
    EXPECT_EQ(runs, 2);
}

TEST(StateMachine, ACallbackMayOutliveItsMachine) {
    Callback done;
    {
        NonBranchingState waits([&](Callback finished) { done = finished; });
        StateMachine machine(waits);
    }
    // The state and its machine are gone by now; the call only has to return normally.
    done();
}
