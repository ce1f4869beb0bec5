// Keeps groups and what fits itself laid out. Each frame does only what has changed: an object that wants the same size
// as before never bothers the group it stands in.
#pragma once
#include "engine/layout/ILayoutElement.h"

class SceneObject;

namespace Layout {
// The sizes of this object has changed, or what it arranges: it is laid out before the next drawing.
void MarkDirty(SceneObject& object);
// Now, in the middle of a frame: this object and whatever else waits.
void RebuildNow(SceneObject& object);

// The size an object wants, each value zero or more.
LayoutSizes SizesOf(SceneObject& object, Axis axis);
Vector2 PreferredSize(SceneObject& object);

// For arrangers: puts a child so far from the parent's left or upper edge; a size below zero keeps the child's own.
void Place(SceneObject& child, Axis axis, float offset, float size = -1);
// Whether a group places this child: it is there, shown, and not ignored.
bool TakesPart(SceneObject const& child);
// Whether a group gives this object its size along an axis.
bool SizedByGroup(SceneObject const& object, Axis axis);

// Called by the frame: components hear of new sizes, and all that is dirty is laid out, until nothing changes.
void Settle();
// An object has another size than when it was last looked at.
void SizeChanged(SceneObject& object);
}
