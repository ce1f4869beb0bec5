/*
 * Tests delayed, repeated, queued and one-time work by stepping the engine by hand instead of
 * waiting for real time. Actions append words to a log, so one string shows both what ran and in
 * which order. Engine::Frame moves scheduled work along, TestClock stands in for the device's
 * clock, and the controllers of Tarv::Core are stepped with their own Update. Several tests let an
 * action throw and announce the complaint first. The tests at the end need no engine and check
 * small helpers, events and callbacks.
 */
#include "core/Lazy.h"
#include "core/Torvick.h"
#include "core/scene/AnimationControllerExtensions.h"
#include "core/scheduling/ActionBackoff.h"
#include "core/scheduling/GroupLock.h"
#include "core/scheduling/MainThreadHelper.h"
#include "core/scheduling/TarvCore.h"
#include "core/scheduling/TimeoutHelper.h"
#include "core/time/QzoSystemTime.h"
#include "engine/Engine.h"
#include "support/TestClock.h"

#include <gmock/gmock.h>
#include <gtest/gtest.h>

#include "support/Support.h"
#include <thread>

using namespace BehaviourExtensions;
using testing::ElementsAre;

// Has no behaviour of its own; it is there to own the scheduled work.
class Patient : public Component {};

// Gives each test a fresh object, component and log, while the engine is started once for the
// whole suite. The object has to be declared before the component, whose initialiser uses it.
class Scheduling : public testing::Test {
protected:
    static void SetUpTestSuite() { Engine::Start({.screen = false}); }

    Ref<SceneObject> object = SceneObject::Create("Patient");
    Patient& component = object->Add<Patient>();
    std::string log;

    // Some tests destroy the object themselves, hence the check. The extra frame runs while the
    // log still exists, because actions made by Say hold a pointer to this fixture.
    ~Scheduling() override {
        if (object) Destroy(*object);
        Engine::Frame(0);
    }
    Callback Say(std::string word) {
        return [this, word] { log += word; };
    }
    // Returns the whole log so far, not just what the new frames added, so the expected strings
    // grow within a test.
    std::string After(int frames, double seconds = 0.1) {
        for (int i = 0; i < frames; ++i) Engine::Frame(seconds);
        return log;
    }
};

TEST_F(Scheduling, LaterMeansLaterUnlessTheTimeIsUp) {
    // Without a delay the action runs inside the call, and the result is false because nothing is
    // left to cancel.
    EXPECT_FALSE(Schedule(component, 0, Say("a")));
    EXPECT_FALSE(Schedule(component, -1, Say("b")));
    EXPECT_EQ(log, "ab");
    Schedule(component, 0.25f, Say("c"));
    Deschedule(Schedule(component, 0.25f, Say("never")));
    // Two frames make 0.2 s, short of 0.25 s; the third passes it.
    EXPECT_EQ(After(2), "ab");
    EXPECT_EQ(After(2), "abc");
    Schedule(component, 0.25f, Say("never"));
    // Pending work goes with the object that owns it, so the action must not be heard even after
    // 0.5 s.
    Destroy(*object);
    EXPECT_EQ(After(5), "abc");
}

TEST_F(Scheduling, AConditionOrTheTimeEndsTheWait) {
    bool ready = true;
    // The condition already holds, so the action runs at once, before any frame.
    WaitUntil(
        component, [&] { return ready; }, Say("a"), 1);
    EXPECT_EQ(log, "a");
    ready = false;
    WaitUntil(
        component, [&] { return ready; }, Say("b"), 100);
    WaitUntil(
        component, [&] { return ready; }, Say("c"), 0.5f);
    EXPECT_EQ(After(3), "a");
    // Seven frames make 0.7 s, past the limit of 0.5 s, so "c" runs although the condition is
    // still false. "b" may wait 100 s and goes on until the condition turns true.
    EXPECT_EQ(After(4), "ac");
    ready = true;
    EXPECT_EQ(After(1), "acb");
    OnFrameEnd(component, Say("d"), 0);
    OnFrameEnd(component, Say("e"), 2);
    EXPECT_EQ(After(1), "acbd");
    EXPECT_EQ(After(1), "acbde");
}

TEST_F(Scheduling, AClipsEndCanBeWaitedFor) {
    using namespace AnimationControllerExtensions;
    Animator& animator = object->Add<Animator>();
    // The animator has no controller yet, hence no clip to wait for, and the action must still run
    // rather than be lost.
    ScheduleOnComplete(animator, "Open", Say("at once "));
    animator.SetController(AnimationController::Parse(
        "door", R"(<controller><state name="Shut"/><state name="Open" length="0.25"/></controller>)"));
    // Names are matched by case and repeats count again: two times "Open" gives 2 * 0.25 s, while
    // "open" adds nothing.
    EXPECT_EQ(TimeForClips(animator, {"Open", "open", "Open"}), 0.5f);
    ScheduleOnComplete(animator, "Open", Say("open"));
    EXPECT_EQ(After(2), "at once ");
    EXPECT_EQ(After(1), "at once open");
}

TEST_F(Scheduling, TimeOutsCanBeCalledOff) {
    TimeoutHelper& timeouts = TimeoutHelper::Instance();
    std::string const first = timeouts.RegisterTimeout(0.15f, Say("first"));
    timeouts.RegisterTimeout("ad", 0.15f, Say("replaced"));
    // The same name replaces the earlier timeout. An entry is removed before its action runs,
    // which lets the action register the name anew: it fires in the second frame, at 0.2 s, so the
    // new one is due at 0.35 s, in the fourth.
    timeouts.RegisterTimeout("ad", 0.15f, [&] {
        log += "ad";
        EXPECT_FALSE(timeouts.TimeoutPending("ad"));
        timeouts.RegisterTimeout("ad", 0.15f, Say("again"));
    });
    EXPECT_TRUE(timeouts.TimeoutPending(first));
    timeouts.UnregisterTimeout(first);
    // Calling off an unknown name is harmless.
    timeouts.UnregisterTimeout("nobody");
    EXPECT_EQ(After(3), "ad");
    EXPECT_EQ(After(3), "adagain");
}

TEST_F(Scheduling, OneFailingActionOfAnotherThreadDoesNotStopTheNext) {
    Complaints::Expect("main thread: no");
    using namespace Com::Tarv::Utilities::MainThreadHelper;
    // The thread is joined before the log is read, so all three actions are queued by then and
    // none has run on the thread itself.
    std::thread([&] {
        RunOnMainThread(Say("a"));
        RunOnMainThread([] { throw InvalidOperation("no"); });
        RunOnMainThread([&] {
            log += "b";
            // Work queued while the queue is being emptied waits for the next frame, which keeps
            // an action that queues itself again from holding up the frame forever.
            RunOnMainThread(Say("c"));
        });
    }).join();
    EXPECT_EQ(log, "");
    EXPECT_EQ(After(1), "ab");
    EXPECT_EQ(After(1), "abc");
}

TEST_F(Scheduling, ABackoffSpacesItsRuns) {
    TestClock clock(DateTime::Utc(2023, 5, 1));
    Utilities::ActionBackoff backoff(component, Say("x"));
    EXPECT_TRUE(backoff.Attempt());
    clock.Advance(1s);
    // Refused attempts are made up for by one later run, however many there were. One second of
    // the first wait of 2 s has passed, so "x" follows after about 1 s of frames, and the next
    // wait doubles to 4 s.
    EXPECT_FALSE(backoff.Attempt());
    EXPECT_FALSE(backoff.Attempt());
    EXPECT_EQ(After(9), "x");
    EXPECT_EQ(After(2), "xx");
    EXPECT_EQ(backoff.NextAttemptTime() - QzoSystemTime::Now(), 4s);
    backoff.Reset();
    EXPECT_TRUE(backoff.Attempt());
}

TEST_F(Scheduling, AGroupLockOpensWithItsLastKey) {
    std::vector<Callback> keys;
    {
        GroupLock lock(Say("open "));
        // The listener is added before the keys are taken, since taking them closes the lock.
        lock.OnLock().AddForGood(Say("closed "));
        keys = lock.GetNewKeys(3);
        // Asking for no keys yields none, and the log below shows that it opens nothing.
        EXPECT_TRUE(lock.GetNewKeys(0).empty());
    }
    // The keys outlive the lock object. A copy counts as the same key, so four uses of the first
    // one still leave two keys to turn.
    Callback const copy = keys[0];
    for (int use = 0; use < 3; ++use) copy();
    keys[0]();
    keys[1]();
    EXPECT_EQ(log, "closed ");
    keys[2]();
    EXPECT_EQ(log, "closed open ");
}

TEST_F(Scheduling, ALazyValueIsMadeOnce) {
    int made = 0;
    Lazy<int> value([&] {
        if (++made == 2) throw InvalidOperation("no");
        return made;
    });
    EXPECT_EQ(value + value, 2);
    value.Clear();
    EXPECT_THROW(value.Value(), InvalidOperation);
    // After a failed making, the value reads as 0 and the maker is not run again until Clear; the
    // third making then gives 3.
    EXPECT_EQ(value.Value(), 0);
    value.Clear();
    EXPECT_EQ(value.Value(), 3);
}

TEST_F(Scheduling, SubroutinesStepUntilTheyAreDone) {
    Complaints::Expect("a subroutine: no");
    using namespace Tarv::Core;
    TarvSubroutineController controller;
    int steps = 0;
    // Returning true asks for another step. The third step returns false, so later updates leave
    // the count at 3.
    controller.Start([&] { return ++steps < 3; });
    controller.Start([]() -> bool { throw InvalidOperation("no"); });
    controller.Start([&] {
        // The comma expression appends the word and then returns false, ending after one step. A
        // routine started during an update does not run within it, so the log is still empty after
        // the first one.
        TarvSubroutineController::StartRoutine([&] { return log += "inner", false; });
        return false;
    });
    controller.Update(0);
    EXPECT_EQ(steps, 1);
    EXPECT_EQ(log, "");
    for (int frame = 0; frame < 5; ++frame) controller.Update(0);
    EXPECT_EQ(steps, 3);
    EXPECT_EQ(log, "inner");

    // An interval of 0 does not repeat: two updates, one call.
    TarvTimer::InvokeRepeating(0, Say("once"));
    controller.Update(0);
    controller.Update(0);
    EXPECT_EQ(log, "inneronce");
}

TEST_F(Scheduling, TheCoreCarriesItsControllers) {
    Complaints::Expect("a controller: no");
    using namespace Tarv::Core;
    // Logs "u" for an update and "c" for the cleanup, and fails to load its content.
    struct Noted : TarvController {
        std::string& log;
        explicit Noted(std::string& sharedLog)
            : log(sharedLog) {}
        void LoadContent() override { throw InvalidOperation("no"); }
        void Update(float) override { log += "u"; }
        void Cleanup() override { log += "c"; }
    };
    TarvCore& core = object->Add<TarvCore>();
    auto const controller = std::make_shared<Noted>(log);
    core.RegisterController(controller);
    // Registering the same controller again has no effect, or the log would hold "u" and "c"
    // twice.
    core.RegisterController(controller);
    After(1);
    EXPECT_EQ(log, "");
    core.Initialize();
    // One controller fails, so the result is false, yet the callback is still called and the
    // controller goes on being updated.
    EXPECT_FALSE(core.LoadContent(Say("loaded ")));
    After(1);
    EXPECT_EQ(TarvCore::Instance(), &core);
    Destroy(core);
    EXPECT_EQ(log, "loaded uc");
}

TEST(Torvick, AnswersSmallQuestions) {
    EXPECT_EQ(Torvick::WinningRolls(10, 0), 0);
    // Chances of 0 and above 1 leave nothing to luck, so the random source cannot upset these
    // checks.
    EXPECT_EQ(Torvick::WinningRolls(10, 1.5f), 10);
    EXPECT_EQ(Torvick::PathCombine({"a", "b", "c"}), "a/b/c");
    EXPECT_EQ(Torvick::PathCombine({}), "");
    EXPECT_TRUE(Torvick::StartsWithVowel("Apple"));
    // Goes by the first letter, not by the sound.
    EXPECT_FALSE(Torvick::StartsWithVowel("Hour"));
    EXPECT_FALSE(Torvick::StartsWithVowel(""));
}

TEST(Listeners, EndWithTheirOwner) {
    Event<> key;
    int heard = 0;
    auto dialog = std::make_unique<Referable>();
    key.Add(*dialog, [&] { ++heard; });
    key.Raise();
    // The listener is tied to the life of its owner. Once the owner is gone, raising the event
    // must neither call the listener nor keep its entry.
    dialog.reset();
    key.Raise();
    EXPECT_EQ(heard, 1);
    EXPECT_TRUE(key.Empty());
}

TEST(Callbacks, MayPutAnotherInTheirOwnPlace) {
    std::vector<std::string> heard;
    Callback whenDone;
    // The action replaces the very callback it is running from and then reads its own captured
    // word. SafeInvoke has to keep the running function alive until it returns; the long word
    // lives on the heap, where a use after release is likelier to show.
    whenDone = [&, word = std::string("a word too long to stand in the string itself")] {
        whenDone = [&] { heard.push_back("the next one"); };
        heard.push_back(word);
    };
    EXPECT_TRUE(SafeInvoke(whenDone));
    EXPECT_TRUE(SafeInvoke(whenDone));
    EXPECT_FALSE(SafeInvoke(Callback()));
    EXPECT_THAT(heard, ElementsAre("a word too long to stand in the string itself", "the next one"));
}
