// What a finger touches: the frontmost tappable graphic there, by the order of canvases and the hierarchy, as far as
// masks and canvas groups let taps through.
#pragma once
#include "engine/values/Geometry.h"

class SceneObject;

namespace HitTest {
SceneObject* ObjectAt(Vector2 pixel);

// The same for a finger, which is thicker than a point: a control whose picture is smaller than 80 canvas units answers
// a little beside it, too, except where a neighbour is hit.
SceneObject* ObjectForFinger(Vector2 pixel);
}
