// Brings work from other threads to the one the game runs on: what is posted runs at the start of the next frame, in
// the order it was posted.
#pragma once
#include <functional>

namespace MainThread {
bool IsCurrent();
void Post(std::function<void()> action);

// Called by the frame. What an action posts waits for the next frame; one that throws is reported, the others still
// run.
void RunPosted();
// When the game has stopped.
void ForgetPosted();
}
