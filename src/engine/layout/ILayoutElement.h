// What a component tells a layout group about the size its object wants. Texts and groups answer from their content; of
// several on one object the one with the highest priority counts, and among equals the largest sizes. An object for
// which nobody asks keeps the size it was given.
#pragma once
#include "engine/values/Geometry.h"

enum class Axis { Horizontal, Vertical };

constexpr float& Along(Axis axis, Vector2& of) { return axis == Axis::Horizontal ? of.x : of.y; }
constexpr float Along(Axis axis, Vector2 const& of) { return axis == Axis::Horizontal ? of.x : of.y; }

// At least `min`, better `preferred`, and so many shares of what room is left. Below zero: no sizes.
struct LayoutSizes {
    float min = -1;
    float preferred = -1;
    float flexible = -1;

    constexpr bool operator==(LayoutSizes const&) const = default;
};

class ILayoutElement {
public:
    virtual ~ILayoutElement() = default;

    virtual float MinWidth() const { return -1; }
    virtual float PreferredWidth() const { return -1; }
    virtual float FlexibleWidth() const { return -1; }
    // Asked after the width is settled.
    virtual float MinHeight() const { return -1; }
    virtual float PreferredHeight() const { return -1; }
    virtual float FlexibleHeight() const { return -1; }
    virtual int LayoutPriority() const { return 0; }

    // For those that find out all three at once.
    virtual LayoutSizes Sizes(Axis axis) const {
        if (axis == Axis::Horizontal) return {MinWidth(), PreferredWidth(), FlexibleWidth()};
        return {MinHeight(), PreferredHeight(), FlexibleHeight()};
    }
    // The group above places the others as if this object were not there.
    virtual bool IgnoresLayout() const { return false; }
};
