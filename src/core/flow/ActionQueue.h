// Runs the steps of a flow one after another, where a step may take its time: an animation, a dialog, an answer from
// the server. A step says that it is done by calling the callback it was given.
//
//     ActionQueue queue(*this); // ends with this component, so its steps may capture `this`
//     queue.Enqueue([this](Callback resume) { ShowRewards(resume); });
//     queue.EnqueueDelay(*this, 0.5f);
//     queue.EnqueueImmediateConsuming([this] { RefreshButtons(); }, [this] { return buttonsAreShown; });
//     queue.Start();
//
// The queue may be a local: it lives on in the callbacks it hands out, so steps needn't hold it. Copies are the same
// queue. Steps that finish at once run nested, so what a step does after `resume()` happens after the steps behind it.
// A condition is asked when the step's turn comes; where it doesn't hold, the step is passed over.
//
// `ActionQueueOf<int>` hands a value on from step to step. A SkippableActionQueue can hurry to its next checkpoint.
#pragma once
#include "core/flow/ActionQueueSteps.h"

template <class... Values> class BaseActionQueue {
public:
    // What a step calls to hand on other values than it received.
    using ResumeWith = std::function<void(Values...)>;
    using Condition = std::function<bool()>;

    BaseActionQueue() = default;
    // Once the owner is destroyed, the queue is as good as cancelled.
    explicit BaseActionQueue(Referable const& owner) { steps->SetOwner(owner); }

    // Does nothing while the queue runs.
    void Start(Values... initial) { steps->Start({std::move(initial)...}); }
    bool InProgress() const { return steps->InProgress(); }
    // No step waits for its turn; the last one may still be running.
    bool IsEmpty() const { return steps->IsEmpty(); }

    // The running step goes on, the next one waits until `Unpause`.
    void Pause() { steps->Pause(); }
    void Unpause() { steps->Unpause(); }
    bool Paused() const { return steps->Paused(); }
    // For good: no step starts any more.
    void Cancel() { steps->Cancel(); }

    // `action` takes the values, or nothing. It runs also when it is skipped.
    template <class Action> void EnqueueImmediateConsuming(Action action, Condition condition = {}) {
        auto const run = [action = std::move(action)](Hand const& values) {
            if constexpr (std::is_invocable_v<Action const&, Values const&...>)
                std::apply(action, values);
            else
                action();
        };
        auto const runAndResume = [run](typename Steps::Resume const& resume, Hand const& values) {
            run(values);
            resume(values);
        };
        auto const runSkipped = [run](Hand const& values) {
            run(values);
            return values;
        };
        steps->Add(runAndResume, runSkipped, std::move(condition));
    }

    // Ends with its component: when that one is gone, the queue never goes on.
    void EnqueueDelay(Component& owner, float seconds, Condition condition = {}) {
        auto const wait = [owner = Ref(owner), seconds](typename Steps::Resume const& resume, Hand const& values) {
            if (owner) Waiting::After(*owner, seconds, [resume, values] { resume(values); });
        };
        steps->Add(wait, {}, std::move(condition));
    }

protected:
    using Hand = std::tuple<Values...>;
    using Steps = ActionQueueSteps<Values...>;

    // `action` takes a callback, which may take new values, and then the current values.
    template <class Action> static auto Waited(Action action) {
        return [action = std::move(action)](typename Steps::Resume const& resume, Hand const& values) {
            ResumeWith const resumeWith = [resume](Values... next) { resume({std::move(next)...}); };
            if constexpr (std::is_invocable_v<Action const&, ResumeWith, Values const&...>)
                std::apply(action, std::tuple_cat(std::tuple(resumeWith), values));
            else
                std::apply(action, std::tuple_cat(std::tuple(Callback([resume, values] { resume(values); })), values));
        };
    }

    std::shared_ptr<Steps> steps = std::make_shared<Steps>();
};

template <class... Values> class ActionQueueOf : public BaseActionQueue<Values...> {
public:
    using BaseActionQueue<Values...>::BaseActionQueue;

    template <class Action> void Enqueue(Action action, typename BaseActionQueue<Values...>::Condition condition = {}) {
        this->steps->Add(this->Waited(std::move(action)), {}, std::move(condition));
    }
};

class ActionQueue : public ActionQueueOf<> {
public:
    using ActionQueueOf::ActionQueueOf;
};

template <class... Values> class SkippableActionQueueOf : public BaseActionQueue<Values...> {
    using Base = BaseActionQueue<Values...>;
    using Hand = typename Base::Hand;

public:
    using Base::Base;

    // `onSkipped` runs in place of the step when the queue hurries past it, for instance to show at once what an
    // animation leads to. It takes the values, or nothing, and may return new ones.
    template <class Action, class OnSkipped = std::nullptr_t>
    void Enqueue(Action action, OnSkipped onSkipped = {}, typename Base::Condition condition = {}) {
        this->steps->Add(this->Waited(std::move(action)), Skipped(std::move(onSkipped)), std::move(condition));
    }

    // Where a skip ends, unless its check says otherwise at that moment. Otherwise it is passed at once.
    void EnqueueSkipCheckpoint(typename Base::Condition isActive = {}) {
        this->steps->AddCheckpoint(std::move(isActive));
    }
    void SkipToNextCheckpoint() { this->steps->SkipToNextCheckpoint(); }

private:
    template <class Signature> static bool IsSet(std::function<Signature> const& callback) { return bool(callback); }
    template <class Function> static bool IsSet(Function const&) { return true; }

    template <class OnSkipped> static std::function<Hand(Hand const&)> Skipped(OnSkipped onSkipped) {
        if constexpr (std::is_null_pointer_v<OnSkipped>)
            return {};
        else if (!IsSet(onSkipped))
            return {};
        else
            return [onSkipped = std::move(onSkipped)](Hand const& values) -> Hand {
                auto const call = [&](auto const&... current) {
                    if constexpr (std::is_invocable_v<OnSkipped const&, Values const&...>)
                        return onSkipped(current...);
                    else
                        return onSkipped();
                };
                if constexpr (std::is_void_v<decltype(std::apply(call, values))>) {
                    std::apply(call, values);
                    return values;
                } else
                    return Hand(std::apply(call, values));
            };
    }
};

class SkippableActionQueue : public SkippableActionQueueOf<> {
public:
    using SkippableActionQueueOf::SkippableActionQueueOf;
};
