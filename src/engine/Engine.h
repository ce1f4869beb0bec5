// The loop that everything lives in. `Frame` always goes the same way: what came from outside, starts and updates,
// motion, layout, late updates, drawing, and the end of the frame.
#pragma once
#include <functional>
#include <string>

#include "engine/frame/Event.h"

namespace Engine {
struct Options {
    std::string title = "Quizora";
    int width = 540;
    int height = 960;
    // Without a window, nothing is drawn: for rules that run without a screen.
    bool screen = true;
    // Drawn in memory only, also where there is a display: for screenshots of any size.
    bool hidden = false;
};
void Start(Options const& options = {});

// One frame that takes so many seconds; false once the game should end. Tests step it by hand.
bool Frame(double seconds);
// Frames at the target rate until the game should end.
void Run();
void SetTargetFrameRate(int framesPerSecond);
void Quit();
// After `Quit`: the window is gone, and only requests go on, as long as they are awaited but no longer than that.
void Linger(std::function<bool()> const& isAwaited, double seconds);
// Ends all that the frames moved: objects and requests. The window stays for the next start.
void Stop();

// What the system tells the game: paused or resumed, in front or not, short of memory, about to end.
Event<bool>& Paused();
// None while the game is paused, and without end when it never was.
double SecondsSinceReturn();
Event<bool>& Focused();
// The player closes the window. Whoever listens decides whether the game ends; else it does.
Event<>& WindowClosed();
Event<>& LowMemory();
Event<>& Quitting();
}
