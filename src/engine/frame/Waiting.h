// Calls that come later. Those of `After` and `AtFrameEnd` end when their component is destroyed or its object
// deactivated, and don't start on an inactive object; only `Every` survives deactivation, since a clock may hide its
// own object and show it again.
#pragma once
#include <cstdint>
#include <functional>

class Component;

// Names a call to come; none when it already ran or never started.
struct WaitHandle {
    std::uint64_t number = 0;
    explicit operator bool() const { return number != 0; }
    bool operator==(WaitHandle const&) const = default;
};

namespace Waiting {
// In seconds of scaled time. Zero or less runs inside this call and returns no handle.
WaitHandle After(Component& owner, double seconds, std::function<void()> action);

// At the end of the n-th frame from now, when layout is final; 0 runs at once. Begun at a frame's end, it counts from
// the next frame.
WaitHandle AtFrameEnd(Component& owner, int frames, std::function<void()> action);

// Again and again; without delay the first call comes with the next frame's update, never inside this one.
WaitHandle Every(Component& owner, double seconds, std::function<void()> action, bool withoutDelay = false);

void Cancel(WaitHandle handle);
bool Pending(WaitHandle handle);

// Called by the frame and by objects that go to sleep.
void Step();
void StepFrameEnd();
void EndAllOf(Component const& owner);
}
