// The window in pixels and how it lies in the world. Pixels are counted from the lower left corner; the world's origin
// is the middle of the screen, and the screen is 11.36 world units high: at the shape the game was drawn for, 100
// canvas units are one world unit.
#pragma once
#include "engine/frame/Event.h"
#include "engine/values/Geometry.h"

namespace Screen {
inline constexpr float worldHeight = 11.36f;

Vector2 Size();
// The window has another size; canvases fit themselves to it at once.
void SetSize(Vector2 pixels);
Event<>& Resized();

Vector2 ToWorld(Vector2 pixel);
Vector2 FromWorld(Vector2 point);
// Pixels that one unit of an object's own space takes, whichever way it is turned.
float PixelsPerUnit(Affine const& toWorld);
}
