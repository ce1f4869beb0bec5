// What the game is seen in: a window, or without a display a picture in memory that is as large as the screen is said
// to be. The GPU's context lives until the program ends.
#pragma once
#include <stdexcept>
#include <string>

#include "engine/values/Geometry.h"

struct Picture;
struct SDL_Window;

struct NoDisplay : std::runtime_error {
    NoDisplay()
        : std::runtime_error("No display can be reached") {}
};

namespace Window {
// It opens as it was left, and for the first time in the given shape. Throws when there is no OpenGL ES 3, and
// NoDisplay where nobody would see it; who sets SDL_VIDEODRIVER to "offscreen" wants just that.
void Open(std::string const& title, int width, int height, bool hidden = false);
// From opening to the end of the program: textures and programs can be made.
bool HasGpu();
// As its driver names it; empty without one.
std::string GpuName();
// For input; none where nothing can be seen.
SDL_Window* Handle();

// From the next opening on: in a window wider than a tablet the screen stands in the middle at 3:4, and this picture
// fills the rest.
void SetBackdrop(std::string sprite);
// For the next time it opens, with the preferences.
void RememberPlace();
// Until it is opened again.
void Hide();
// In front of other programs' windows, also when it was minimised.
void ComeForward();
// The pixels of the whole window; the screen's are `Screen::Size`.
Vector2 Size();

// A window that the player resized gives the screen its size.
void Measure();
// Draws the frame where somebody sees it: not in a window that is minimised.
void Show();
bool Minimised();
void SetMinimised(bool on);
// On from the start: no frame begins before the display has shown the last one.
void SetVerticalSync(bool on);
std::size_t FramesShown();
// The last frame, drawn into a picture.
Picture Screenshot();
}
