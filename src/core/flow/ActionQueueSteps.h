// The machinery under the action queues: what waits for its turn, which step runs, and how the queue goes on.
#pragma once
#include "core/Callback.h"
#include "engine/frame/Waiting.h"
#include "engine/objects/Component.h"

#include <cstdint>
#include <deque>
#include <memory>
#include <optional>
#include <tuple>

// Has to be owned by a shared_ptr, since going on and skipping both call shared_from_this. The
// callbacks given to steps share that ownership.
template <class... Values> class ActionQueueSteps : public std::enable_shared_from_this<ActionQueueSteps<Values...>> {
public:
    using Hand = std::tuple<Values...>; // what one step hands on to the next
    using Resume = std::function<void(Hand)>;
    using Condition = std::function<bool()>;

    void Add(std::function<void(Resume const&, Hand const&)> action, std::function<Hand(Hand const&)> onSkipped,
             Condition condition) {
        // A missing condition counts as one that holds. Both ways through a step, run and skip,
        // ask it only when they get there.
        auto const holds = [condition = std::move(condition)] { return !condition || condition(); };
        Step step;
        step.run = [action = std::move(action), holds](Resume const& resume, Hand const& values) {
            holds() ? action(resume, values) : resume(values);
        };
        step.skip = [onSkipped = std::move(onSkipped), holds](Hand const& values) {
            // Without onSkipped the condition isn't asked at all, and the values pass through
            // unchanged.
            return onSkipped && holds() ? onSkipped(values) : values;
        };
        waiting.push_back(std::move(step));
    }
    // The empty run function is what marks a checkpoint.
    void AddCheckpoint(Condition isActive) { waiting.push_back(Step{{}, {}, std::move(isActive)}); }

    void SetOwner(Referable const& to) { owner = to; }

    void Start(Hand initial) {
        // Started while paused, the queue only holds the start back: InProgress stays false, and a
        // second Start replaces the first.
        if (!InProgress()) Continue(anyStep, std::move(initial));
    }
    bool InProgress() const { return current.has_value(); }
    bool IsEmpty() const { return waiting.empty(); }

    void Pause() { paused = true; }
    void Unpause() {
        // Must come before the held back call, which would otherwise find the queue paused and be
        // stored again.
        paused = false;
        // Emptied first: what the queue holds back while it goes on must survive.
        SafeInvoke(std::exchange(heldBack, {}));
    }
    bool Paused() const { return paused; }
    void Cancel() {
        cancelled = true;
        current.reset();
    }

    // With A running and B, a checkpoint and C waiting, this runs the skip functions of A and B,
    // stops at the checkpoint and starts C. Without a checkpoint that stops it, it empties the
    // queue.
    void SkipToNextCheckpoint() {
        // A skip function may drop the last other owner of the queue.
        auto const alive = this->shared_from_this();
        while (current && !Ended()) {
            RunningStep const skipped = *current;
            // Goes through Continue, so a paused queue waits here until Unpause.
            if (skipped.step.StopsSkip()) return Continue(skipped.number, skipped.values);
            Hand next = skipped.step.IsCheckpoint() ? skipped.values : RunSkipped(skipped);
            // Asked again because the skip function may have cancelled the queue; taking a step
            // would make it look in progress.
            if (!Ended()) TakeNext(std::move(next));
        }
    }

private:
    struct Step {
        std::function<void(Resume const&, Hand const&)> run; // none for a checkpoint
        std::function<Hand(Hand const&)> skip;
        Condition checkpointIsActive;

        bool IsCheckpoint() const { return !run; }
        bool StopsSkip() const { return IsCheckpoint() && (!checkpointIsActive || checkpointIsActive()); }
    };
    struct RunningStep {
        Step step;
        Hand values;
        std::uint64_t number;
    };
    // Never the number of a real step, as counting starts at 1.
    static constexpr std::uint64_t anyStep = 0;

    bool Ended() const { return cancelled || (owner && !*owner); }

    // The one way on. A step that is no longer the current one can't move the queue.
    void Continue(std::uint64_t finished, Hand values) {
        if (Ended() || skipping) return;
        // If step 3 resumes twice, the second call finds step 4 current and is ignored.
        if (finished != anyStep && (!current || current->number != finished)) return;
        if (paused) {
            // A plain `this` is enough for a member; a shared pointer would make the queue keep
            // itself alive.
            heldBack = [this, finished, values = std::move(values)] { Continue(finished, values); };
            return;
        }
        TakeNext(std::move(values));
        if (!current) return;

        // The step may end the queue or start the next one while it runs.
        RunningStep const running = *current;
        if (running.step.IsCheckpoint()) return Continue(running.number, running.values);
        auto const resume = [steps = this->shared_from_this(), number = running.number](Hand next) {
            steps->Continue(number, std::move(next));
        };
        running.step.run(resume, running.values);
    }

    void TakeNext(Hand values) {
        if (waiting.empty()) return current.reset();
        Step next = std::move(waiting.front());
        waiting.pop_front();
        current.emplace(std::move(next), std::move(values), ++lastNumber);
    }

    Hand RunSkipped(RunningStep const& running) {
        // Clears the flag even when the skip function throws; left set, it would block Continue
        // for good.
        struct Skipping {
            bool& flag;
            explicit Skipping(bool& itsFlag)
                : flag(itsFlag) {
                flag = true;
            }
            ~Skipping() { flag = false; }
        } const mark(skipping);
        return running.step.skip(running.values);
    }

    std::deque<Step> waiting;
    std::optional<RunningStep> current;
    std::uint64_t lastNumber = anyStep;
    std::optional<Ref<Referable const>> owner;
    Callback heldBack;
    bool paused = false;
    bool cancelled = false;
    bool skipping = false;
};
