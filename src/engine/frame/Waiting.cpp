/*
 * Keeps calls that are due later in one list and runs them from the two steps of a frame. Starting
 * a call appends an entry with a fresh number, and the handle carries that number alone. Ending or
 * cancelling sets the entry's number to 0, and the entry is erased when a walk over the list
 * finishes. Every timed call goes by scaled time, so a scale of 0 holds it back.
 */
#include "engine/frame/Waiting.h"

#include "engine/frame/Guard.h"
#include "engine/frame/Time.h"
#include "engine/objects/SceneObject.h"
#include "engine/services/Log.h"

namespace {
enum class Kind { Once, Repeating, FrameEnd };
struct Call {
    std::uint64_t number;
    Kind kind;
    Ref<Component> owner;
    double due;      // in seconds of scaled time
    double interval; // of a repeating one
    long lastFrame;  // at whose end it comes
    long begunIn;
    std::shared_ptr<std::function<void()>> action;
};
}

static std::vector<Call>& Calls() {
    static auto& calls = *new std::vector<Call>;
    return calls;
}
// Raised before use, so the first call is number 1 and 0 stays free to mean ended.
static std::uint64_t lastNumber = 0;

static bool CanStart(Component const& owner) {
    if (!owner.Destroyed() && owner.Owner().ActiveInHierarchy()) return true;
    Log::Warning("A wait of " + std::string(owner.TypeName()) + " on " + owner.Owner().Path() +
                 " did not start: the object is inactive");
    return false;
}

static WaitHandle Add(Component& owner, Kind kind, double seconds, long lastFrame, std::function<void()> action) {
    Calls().push_back({++lastNumber, kind, &owner, Time::Now() + seconds, seconds, lastFrame, Time::FrameCount(),
                       std::make_shared<std::function<void()>>(std::move(action))});
    return {lastNumber};
}

WaitHandle Waiting::After(Component& owner, double seconds, std::function<void()> action) {
    // The object's state is checked just for a real delay; with zero or less the action runs even
    // on an inactive object.
    if (seconds > 0) return CanStart(owner) ? Add(owner, Kind::Once, seconds, 0, std::move(action)) : WaitHandle{};
    action();
    return {};
}

WaitHandle Waiting::AtFrameEnd(Component& owner, int frames, std::function<void()> action) {
    if (frames <= 0) {
        action();
        return {};
    }
    if (!CanStart(owner)) return {};
    // Begun in frame 10 before its end, one frame gives 10 + 1 - 1 = 10, this frame's end. Once
    // that end has begun, NextEnd is 11 and the call comes at the end of frame 11.
    return Add(owner, Kind::FrameEnd, 0, Time::NextEnd() + frames - 1, std::move(action));
}

WaitHandle Waiting::Every(Component& owner, double seconds, std::function<void()> action, bool withoutDelay) {
    WaitHandle const handle = Add(owner, Kind::Repeating, seconds, 0, std::move(action));
    // The new call is the last in the list, as Add has just appended it. It is due now, but Step
    // passes over calls begun in the current frame.
    if (withoutDelay) Calls().back().due = Time::Now();
    return handle;
}

void Waiting::Cancel(WaitHandle handle) {
    for (Call& call : Calls())
        if (call.number == handle.number) call.number = 0;
}
bool Waiting::Pending(WaitHandle handle) {
    return handle &&
           std::any_of(Calls().begin(), Calls().end(), [&](Call& call) { return call.number == handle.number; });
}
void Waiting::EndAllOf(Component const& owner) {
    for (Call& call : Calls())
        if (call.kind != Kind::Repeating && call.owner == &owner) call.number = 0;
}

// Actions may start and cancel calls, so the list is walked by index and an ended call keeps its place until the end.
template <class Due> static void RunThose(Due due) {
    auto& calls = Calls();
    // The count is fixed before the walk, so calls that an action adds wait for a later walk.
    for (std::size_t i = 0, count = calls.size(); i < count; ++i) {
        if (calls[i].number == 0 || !calls[i].owner || !due(calls[i])) continue;
        // Sharing the action keeps it alive and in place when it starts other calls and the vector
        // moves its entries.
        auto const action = calls[i].action;
        // Settled before the action runs, so a one-time call is no longer pending inside its own
        // action. A repeating call due at 5 with interval 1 is next due at 6 when run at 5.3, but
        // at 8 when run at 8: missed turns don't pile up.
        if (calls[i].kind == Kind::Repeating)
            calls[i].due = std::max(calls[i].due + calls[i].interval, Time::Now());
        else
            calls[i].number = 0;
        Guard("a wait of " + std::string(calls[i].owner->TypeName()), *action);
    }
    std::erase_if(calls, [](Call& call) { return call.number == 0 || !call.owner; });
}

void Waiting::Step() {
    RunThose([](Call& call) {
        return call.kind != Kind::FrameEnd && call.begunIn < Time::FrameCount() && call.due <= Time::Now();
    });
}

void Waiting::StepFrameEnd() {
    RunThose([](Call& call) { return call.kind == Kind::FrameEnd && call.lastFrame <= Time::FrameCount(); });
}
