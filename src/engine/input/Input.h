// Fingers, keys and the mouse. Whatever the system reports goes through here to the objects on screen, and tests press
// through the same calls:
//
//     Input::Tap(Input::On(button.Owner()));
#pragma once
#include <string_view>

#include "engine/frame/Event.h"
#include "engine/input/TextEvents.h"
#include "engine/values/Geometry.h"

class SceneObject;

namespace Input {
// In pixels from the lower left corner of the screen. A second finger is not heard while one is down.
void Press(Vector2 pixel);
void Move(Vector2 pixel);
void Release();
void Tap(Vector2 pixel);
void Scroll(Vector2 pixel, Vector2 turns);
// What the mouse pointer should promise at a place.
enum class Pointer { Arrow, Hand, Caret };
Pointer PointerAt(Vector2 pixel);
// The middle of an object, to press it.
Vector2 On(SceneObject const& object);

// The one switch for all touch input; off also ends a half-finished press or drag, without a tap.
bool Enabled();
void SetEnabled(bool on);
// Ends a half-finished press or drag, without a tap.
void CancelPress();

// A finger has touched the screen, wherever.
Event<>& Pressed();
// The device's back key, or Escape, was let go.
Event<>& BackKey();

// Text and keys go to the selected object: the one that was tapped last, when it can be selected at all.
SceneObject* Selected();
void Select(SceneObject* object);
void Type(std::string_view text);
void PressKey(Key key, bool extend = false);
// What is marked in the selected object.
std::string MarkedText();
}
