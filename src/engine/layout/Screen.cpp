#include "engine/layout/Screen.h"

#include <optional>

static Vector2 size{540, 960};
static std::optional<Rect> safeArea;

Event<>& Screen::Resized() {
    static Event<> event;
    return event;
}

Vector2 Screen::Size() { return size; }
void Screen::SetSize(Vector2 pixels) {
    if (pixels == size || pixels.x < 1 || pixels.y < 1) return;
    size = pixels;
    safeArea.reset();
    Resized().Raise();
}

Rect Screen::SafeArea() { return safeArea.value_or(Rect{0, 0, size.x, size.y}); }
void Screen::SetSafeArea(Rect const& pixels) { safeArea = pixels; }

Vector2 Screen::ToWorld(Vector2 pixel) { return (pixel - size / 2) * (worldHeight / size.y); }
Vector2 Screen::FromWorld(Vector2 point) { return point * (size.y / worldHeight) + size / 2; }

float Screen::PixelsPerUnit(Affine const& toWorld) { return std::hypot(toWorld.c, toWorld.d) * size.y / worldHeight; }
