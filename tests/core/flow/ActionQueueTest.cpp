/*
 * Drives action queues by hand and compares what they did with a log of words. Steps made by
 * WaitSaying write their word and park their resume callback in a shared vector, and Finish calls
 * one of these later, in place of a dialog that ends. The vector only grows, so an old callback
 * can be called again to check that a step already left has no say in the queue.
 */
#include "core/flow/ActionQueue.h"

#include <gtest/gtest.h>

// Notes down what happens, and keeps the callbacks that waiting steps were given.
class Flow : public testing::Test {
protected:
    std::string log;
    std::vector<Callback> waiting;

    Callback Say(std::string word) {
        return [this, word] { log += word + " "; };
    }
    std::function<void(Callback)> WaitSaying(std::string word) {
        return [this, word](Callback resume) {
            log += word + " ";
            waiting.push_back(resume);
        };
    }
    // The index counts waiting steps in the order they started, not in the order they were queued.
    void Finish(std::size_t step) { waiting.at(step)(); }
};

TEST_F(Flow, StepsRunOneAfterAnother) {
    bool shown = false;
    {
        ActionQueue queue;
        queue.Enqueue(WaitSaying("dialog"));
        // A condition is asked when the queue reaches its step, not when it is queued: shown is
        // still false here, so "passed" is left out, but true two steps later.
        queue.EnqueueImmediateConsuming(Say("passed"), [&] { return shown; });
        queue.EnqueueImmediateConsuming([&] { shown = true; });
        queue.EnqueueImmediateConsuming(Say("shown"), [&] { return shown; });
        queue.Enqueue(WaitSaying("reward"));
        queue.Start();
        queue.Start();
    } // The flow's own variable is gone; the callbacks keep the queue.
    EXPECT_EQ(log, "dialog ");
    Finish(0);
    Finish(0);
    EXPECT_EQ(log, "dialog shown reward ");
}

TEST_F(Flow, WorkAfterResumingComesLast) {
    ActionQueue queue;
    queue.Enqueue([&](Callback resume) {
        // The following steps run inside this call, which is why "next" and "waits" are logged
        // before "after".
        resume();
        log += "after ";
    });
    queue.EnqueueImmediateConsuming(Say("next"));
    queue.Enqueue(WaitSaying("waits"));
    queue.Start();
    EXPECT_EQ(log, "next waits after ");
    // The last step has left the queue but has not resumed, so the queue is empty and still in
    // progress.
    EXPECT_TRUE(queue.InProgress());
    EXPECT_TRUE(queue.IsEmpty());
}

TEST_F(Flow, AnEmptiedQueueStartsAgainWithWhatCameSince) {
    ActionQueue queue;
    queue.Start();
    queue.Enqueue(WaitSaying("one"));
    EXPECT_EQ(log, "");
    queue.Start();
    Finish(0);
    EXPECT_FALSE(queue.InProgress());
    queue.Enqueue(WaitSaying("two"));
    queue.Start();
    Finish(0); // The first step again: it has no say any more.
    EXPECT_TRUE(queue.InProgress());
}

TEST_F(Flow, APauseHoldsTheLastAdvance) {
    ActionQueueOf<int> queue;
    std::function<void(int)> resume;
    std::vector<int> seen;
    queue.Enqueue([&](std::function<void(int)> done, int) { resume = done; });
    queue.EnqueueImmediateConsuming([&](int value) {
        seen.push_back(value);
        queue.Pause();
    });
    queue.EnqueueImmediateConsuming([&](int value) { seen.push_back(-value); });
    queue.Start(1);
    queue.Pause();
    resume(2);
    // While paused, a later resume replaces the earlier one: 2 is dropped and Unpause delivers 3.
    // The step that gets it pauses again, so -3 needs a second Unpause.
    resume(3);
    EXPECT_TRUE(seen.empty());
    queue.Unpause();
    EXPECT_EQ(seen, (std::vector{3}));
    queue.Unpause(); // What was held back while the first unpausing ran is not lost.
    EXPECT_EQ(seen, (std::vector{3, -3}));
}

TEST_F(Flow, NothingStartsAfterCancel) {
    ActionQueue queue;
    queue.Enqueue(WaitSaying("one"));
    queue.EnqueueImmediateConsuming(Say("two"));
    queue.Start();
    queue.Cancel();
    Finish(0);
    queue.Start();
    EXPECT_EQ(log, "one ");
    EXPECT_FALSE(queue.InProgress());
}

TEST_F(Flow, ValuesTravelFromStepToStep) {
    ActionQueueOf<int, std::string> queue;
    // A resume taken as a plain Callback passes the values on unchanged, so the next step still
    // gets 1 and "up".
    queue.Enqueue([](Callback resume, int, std::string const&) { resume(); });
    queue.Enqueue([](std::function<void(int, std::string)> resume, int number, std::string const& text) {
        resume(number + 1, text + "!");
    });
    queue.EnqueueImmediateConsuming([&](int number, std::string const& text) { log = std::to_string(number) + text; });
    queue.Start(1, "up");
    EXPECT_EQ(log, "2up!");
}

TEST_F(Flow, SkippingHurriesToTheNextActiveCheckpoint) {
    bool checkpointsInside = false;
    SkippableActionQueue queue;
    queue.Enqueue(WaitSaying("flight"), Say("landed"));
    queue.EnqueueImmediateConsuming(Say("counted"));
    queue.EnqueueSkipCheckpoint([&] { return checkpointsInside; });
    queue.Enqueue(WaitSaying("never"), Say("left out"), [] { return false; });
    queue.Enqueue(WaitSaying("never"));
    queue.EnqueueSkipCheckpoint();
    queue.Enqueue(WaitSaying("prize"), [&] {
        log += "taken ";
        waiting.back()(); // Too late: the step is being skipped.
    });
    queue.Enqueue(WaitSaying("never"), [&] { queue.Cancel(); });
    queue.EnqueueImmediateConsuming(Say("never"));
    queue.Start();
    // The flight ends through its skip action, "landed", and "counted" runs as usual. The first
    // checkpoint is inactive, the next step's condition is false, and the one after has no skip
    // action, so nothing is logged for them. The second checkpoint ends the skipping and the prize
    // starts normally.
    queue.SkipToNextCheckpoint();
    EXPECT_EQ(log, "flight landed counted prize ");
    Finish(0);
    queue.SkipToNextCheckpoint();
    EXPECT_EQ(log, "flight landed counted prize taken ");
    EXPECT_FALSE(queue.InProgress());
}

TEST_F(Flow, APausedQueueSkipsButWaitsAtTheCheckpoint) {
    SkippableActionQueueOf<int> queue;
    int seen = 0;
    // What a skip action returns becomes the value for the steps behind it: 21 turns into 42. The
    // second action returns nothing, so 42 stays and arrives behind the checkpoint.
    queue.Enqueue([](Callback, int) {}, [](int value) { return value * 2; });
    queue.Enqueue([](Callback, int) {}, [&](int value) { seen = value; });
    queue.EnqueueSkipCheckpoint();
    queue.EnqueueImmediateConsuming([&](int value) { seen = -value; });
    queue.Start(21);
    queue.Pause();
    queue.SkipToNextCheckpoint();
    EXPECT_EQ(seen, 42);
    queue.Unpause();
    EXPECT_EQ(seen, -42);
}
