/*
 * Runs coroutines in steps: Start takes one to its first pause at once, and Step and StepFrameEnd
 * resume those whose wait is over. A Run is shared by a routine and those it awaits, and remembers
 * the innermost paused one, so resuming goes straight there. A failure climbs through the awaiting
 * routines to the outermost, where Resume reports it. Stopping only sets a mark; StepThose does
 * the removing.
 */
#include "engine/frame/Routine.h"

#include "engine/frame/Guard.h"
#include "engine/frame/Time.h"
#include "engine/objects/SceneObject.h"
#include "engine/services/Log.h"

namespace {
struct Entry {
    std::shared_ptr<Routine::Run> run;
    Routine routine;
};
}

static std::vector<std::unique_ptr<Entry>>& Running() {
    // Never freed, so routines still waiting at exit are not destroyed along with the statics.
    static auto& running = *new std::vector<std::unique_ptr<Entry>>;
    return running;
}

static std::string Origin(Routine::Run const& run) {
    return run.owner ? run.owner->Owner().Path() + " " + std::string(run.owner->TypeName()) + ", a routine"
                     : "a routine";
}

// A condition that already holds doesn't pause the routine at all.
bool Routine::promise_type::Pause::await_ready() const { return wait.kind == Wait::Kind::Until && wait.condition(); }
void Routine::promise_type::Pause::await_suspend(std::coroutine_handle<> paused) {
    run->innermost = paused;
    run->wakeAt = Time::Now() + wait.seconds;
    // Due refuses a routine in the frame it paused in, so a wait for a frame lasts until the next
    // one.
    run->pausedIn = Time::FrameCount();
    run->wait = std::move(wait);
}

std::coroutine_handle<> Routine::promise_type::Inner::await_suspend(Handle outer) {
    routine.handle.promise().run = run;
    routine.handle.promise().waiting = outer;
    // Starts the inner routine at once in place of the outer, which continues when Finish returns
    // its handle.
    return routine.handle;
}
void Routine::promise_type::Inner::await_resume() {
    if (auto const failure = routine.handle.promise().failure) std::rethrow_exception(failure);
}
std::coroutine_handle<> Routine::promise_type::Finish::await_suspend(Handle finished) noexcept {
    auto const waiting = finished.promise().waiting;
    // The outermost routine has nobody waiting, so control returns to Resume.
    return waiting ? waiting : std::noop_coroutine();
}

void Routines::Resume(Routine::Run& run, Routine const& routine) {
    // While this is set, StepThose keeps the entry, as a running coroutine must not be destroyed.
    run.stepping = true;
    run.innermost.resume();
    run.stepping = false;
    if (!routine.handle.done()) return;
    run.done = true;
    if (auto const failure = routine.handle.promise().failure)
        Guard([&] { return Origin(run); }, [&] { std::rethrow_exception(failure); });
}

RoutineHandle Routines::Start(Component& owner, Routine routine) {
    if (owner.Destroyed() || !owner.Owner().ActiveInHierarchy()) {
        Log::Warning("A routine of " + std::string(owner.TypeName()) + " on " + owner.Owner().Path() +
                     " did not start: the object is inactive");
        return {};
    }
    auto run = std::make_shared<Routine::Run>();
    run->owner = &owner;
    run->innermost = routine.handle;
    routine.handle.promise().run = run.get();
    // The list holds pointers, so this reference survives when the routine starts others and the
    // vector grows.
    Entry& entry = *Running().emplace_back(std::make_unique<Entry>(Entry{run, std::move(routine)}));
    Resume(*run, entry.routine);
    return RoutineHandle(std::move(run));
}

void Routines::StopAllOf(Component const& owner) {
    for (auto const& entry : Running())
        if (entry->run->owner == &owner) entry->run->stopped = true;
}

static bool Due(Routine::Run const& run) {
    if (run.pausedIn == Time::FrameCount()) return false;
    switch (run.wait.kind) {
    case Wait::Kind::Seconds: return run.wakeAt <= Time::Now();
    case Wait::Kind::Frame: return true;
    case Wait::Kind::Until: return run.wait.condition();
    case Wait::Kind::FrameEnd: return false;
    }
    return false;
}

static bool Over(Routine::Run const& run) { return run.done || run.stopped || !run.owner; }

template <class Ready> void Routines::StepThose(Ready ready) {
    auto& running = Running();
    // The count is taken beforehand: routines started during the pass wait for the next one.
    for (std::size_t i = 0, count = running.size(); i < count; ++i) {
        Entry& entry = *running[i];
        if (Over(*entry.run)) continue;
        bool due = false;
        // A condition that throws stops its routine, or it would be reported again in each pass.
        if (!Guard([&] { return Origin(*entry.run); }, [&] { due = ready(*entry.run); })) entry.run->stopped = true;
        if (due) Resume(*entry.run, entry.routine);
    }
    // A routine's locals may start others when they go, so the finished ones leave the list first.
    std::vector<std::unique_ptr<Entry>> finished;
    for (auto& entry : running)
        if (Over(*entry->run) && !entry->run->stepping) finished.push_back(std::move(entry));
    if (!finished.empty()) std::erase(running, nullptr);
}

void Routines::Step() { StepThose(Due); }
void Routines::StepFrameEnd() {
    // Doesn't ask for the frame of the pause, so a routine can resume at the end of the same
    // frame.
    StepThose([](Routine::Run const& run) { return run.wait.kind == Wait::Kind::FrameEnd; });
}
