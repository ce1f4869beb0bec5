// What a part of a screen has in common: how opaque it is, and whether it can be tapped and used. Groups within groups
// multiply.
#pragma once
#include "engine/objects/Component.h"

template <class T> struct Describe;

class CanvasGroup : public Component {
public:
    float Alpha() const { return alpha; }
    void SetAlpha(float to) { alpha = to; }

    // Controls in a group that is not interactable look and act disabled.
    bool Interactable() const { return interactable; }
    void SetInteractable(bool on);

    // Otherwise taps go through to what lies behind.
    bool BlocksTaps() const { return blocksTaps; }
    void SetBlocksTaps(bool on) { blocksTaps = on; }

    // The groups above don't count for this one and what is in it.
    bool IgnoresParentGroups() const { return ignoreParentGroups; }
    void SetIgnoreParentGroups(bool on) { ignoreParentGroups = on; }

    // What all groups around an object say together.
    static bool AllowsUseOf(SceneObject const& object);
    static bool AllowsTapsOn(SceneObject const& object);

private:
    friend struct Describe<CanvasGroup>;

    float alpha = 1;
    bool interactable = true;
    bool blocksTaps = true;
    bool ignoreParentGroups = false;
};
