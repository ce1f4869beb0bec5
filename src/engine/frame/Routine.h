// Something a component does over several frames, written as one function:
//
//     Routine Tooltip::Cycle() {
//         co_await Seconds(3);
//         co_await Fade(1, 0);
//         Hide();
//     }
//
// `StartRoutine(Cycle())` runs the first step at once. It is a named function with arguments by value, never a lambda
// with captures: those die at the first wait. One routine may wait for another by `co_await`.
#pragma once
#include <coroutine>
#include <exception>
#include <functional>
#include <memory>
#include <utility>

#include "engine/objects/Ref.h"

class Component;

// What a routine waits for.
struct Wait {
    enum class Kind { Seconds, Frame, FrameEnd, Until };
    Kind kind = Kind::Frame;
    double seconds = 0;
    std::function<bool()> condition;

    Wait() = default;
    explicit Wait(Kind what, double time = 0)
        : kind(what)
        , seconds(time) {}
};

inline Wait Seconds(double scaledSeconds) { return Wait(Wait::Kind::Seconds, scaledSeconds); }
inline Wait NextFrame() { return Wait(Wait::Kind::Frame); }
// Layout is final then.
inline Wait EndOfFrame() { return Wait(Wait::Kind::FrameEnd); }
// Asked once a frame, the first time at once.
inline Wait Until(std::function<bool()> condition) {
    Wait wait(Wait::Kind::Until);
    wait.condition = std::move(condition);
    return wait;
}

class [[nodiscard]] Routine {
public:
    struct promise_type;
    using Handle = std::coroutine_handle<promise_type>;

    // The state shared by a running routine and all it waits for in turn.
    struct Run {
        std::coroutine_handle<> innermost;
        Wait wait;
        double wakeAt = 0;
        long pausedIn = -1; // the frame it began to wait in
        Ref<Component> owner;
        bool done = false;
        bool stopped = false;
        bool stepping = false;
    };

    struct promise_type {
        Run* run = nullptr;
        std::coroutine_handle<> waiting; // the routine that awaits this one
        std::exception_ptr failure;

        Routine get_return_object() { return Routine(Handle::from_promise(*this)); }
        std::suspend_always initial_suspend() noexcept { return {}; }
        struct Finish {
            bool await_ready() noexcept { return false; }
            std::coroutine_handle<> await_suspend(Handle finished) noexcept;
            void await_resume() noexcept {}
        };
        Finish final_suspend() noexcept { return {}; }
        void return_void() {}
        void unhandled_exception() { failure = std::current_exception(); }

        struct Pause {
            Run* run;
            Wait wait;
            Pause(Run* r, Wait w)
                : run(r)
                , wait(std::move(w)) {}
            bool await_ready() const;
            void await_suspend(std::coroutine_handle<> paused);
            void await_resume() {}
        };
        Pause await_transform(Wait wait) { return Pause(run, std::move(wait)); }
        struct Inner;
        Inner await_transform(Routine inner);
    };

    Routine(Routine&& other) noexcept
        : handle(std::exchange(other.handle, nullptr)) {}
    Routine& operator=(Routine&& other) noexcept {
        std::swap(handle, other.handle);
        return *this;
    }
    ~Routine() {
        if (handle) handle.destroy();
    }

private:
    friend class Routines;
    explicit Routine(Handle h)
        : handle(h) {}

    Handle handle;
};

struct Routine::promise_type::Inner {
    Routine routine;
    Run* run;
    Inner(Routine inner, Run* r)
        : routine(std::move(inner))
        , run(r) {}
    bool await_ready() const noexcept { return false; }
    std::coroutine_handle<> await_suspend(Handle outer);
    void await_resume();
};
inline Routine::promise_type::Inner Routine::promise_type::await_transform(Routine inner) {
    return Inner(std::move(inner), run);
}

// Names a started routine: whether it still runs, and to stop it.
class RoutineHandle {
public:
    RoutineHandle() = default;
    bool Running() const { return run && !run->done && !run->stopped; }
    void Stop() const {
        if (run) run->stopped = true;
    }

private:
    friend class Routines;
    explicit RoutineHandle(std::shared_ptr<Routine::Run> r)
        : run(std::move(r)) {}
    std::shared_ptr<Routine::Run> run;
};

// All that run, stepped by the frame.
class Routines {
public:
    static RoutineHandle Start(Component& owner, Routine routine);
    static void StopAllOf(Component const& owner);
    static void Step();
    static void StepFrameEnd();

private:
    static void Resume(Routine::Run& run, Routine const& routine);
    template <class Ready> static void StepThose(Ready ready);
};
