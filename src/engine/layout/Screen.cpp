/*
 * Keeps the window size and converts between pixels and world units by its height.
 */
#include "engine/layout/Screen.h"

static Vector2 size{540, 960};

Event<>& Screen::Resized() {
    static Event<> event;
    return event;
}

Vector2 Screen::Size() { return size; }
void Screen::SetSize(Vector2 pixels) {
    // Refusing sizes below one pixel also keeps size.y, by which ToWorld divides, away from zero.
    if (pixels == size || pixels.x < 1 || pixels.y < 1) return;
    size = pixels;
    Resized().Raise();
}

Vector2 Screen::ToWorld(Vector2 pixel) { return (pixel - size / 2) * (worldHeight / size.y); }
Vector2 Screen::FromWorld(Vector2 point) { return point * (size.y / worldHeight) + size / 2; }

float Screen::PixelsPerUnit(Affine const& toWorld) { return std::hypot(toWorld.c, toWorld.d) * size.y / worldHeight; }
