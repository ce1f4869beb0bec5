// What a component tells a layout group about the size its object wants. Texts and images answer from their content; of
// several on one object the one with the highest priority counts, and among equals the largest wish.
#pragma once

class ILayoutElement {
public:
    virtual ~ILayoutElement() = default;

    // Below zero: no wish.
    virtual float MinWidth() const { return -1; }
    virtual float PreferredWidth() const { return -1; }
    virtual float FlexibleWidth() const { return -1; }
    // Asked after the width is settled.
    virtual float MinHeight() const { return -1; }
    virtual float PreferredHeight() const { return -1; }
    virtual float FlexibleHeight() const { return -1; }
    virtual int LayoutPriority() const { return 0; }
};

class SceneObject;

namespace Layout {
// The wish of this object has changed: the groups above it are laid out before the next drawing.
void MarkDirty(SceneObject& object);
// Now, in the middle of a frame, from this object down.
void RebuildNow(SceneObject& object);
}
