// Places the children of its object side by side, one below the other, or in a grid. Children that are hidden,
// destroyed or ignored by layout leave no gap.
#pragma once
#include "engine/layout/ILayoutArranger.h"
#include "engine/layout/Layout.h"
#include "engine/objects/Component.h"

template <class T> struct Describe;

// Where the children stand when there is room left.
enum class Alignment {
    TopLeft,
    Top,
    TopRight,
    Left,
    Center,
    Right,
    BottomLeft,
    Bottom,
    BottomRight,
};

class LayoutGroup : public Component, public ILayoutElement, public ILayoutArranger {
public:
    Edges Padding() const { return padding; }
    void SetPadding(Edges to) { Set(padding, to); }
    void SetAlignment(Alignment to) { Set(alignment, to); }

    float MinWidth() const override { return Sizes(Axis::Horizontal).min; }
    float PreferredWidth() const override { return Sizes(Axis::Horizontal).preferred; }
    float FlexibleWidth() const override { return Sizes(Axis::Horizontal).flexible; }
    float MinHeight() const override { return Sizes(Axis::Vertical).min; }
    float PreferredHeight() const override { return Sizes(Axis::Vertical).preferred; }
    float FlexibleHeight() const override { return Sizes(Axis::Vertical).flexible; }
    LayoutSizes Sizes(Axis axis) const override = 0;
    bool PlacesChildren() const override { return true; }

    void OnEnable() override { Layout::MarkDirty(Owner()); }
    void OnDisable() override;
    void OnChildrenChanged() override { Layout::MarkDirty(Owner()); }
    void FieldsChanged() override { Layout::MarkDirty(Owner()); }

protected:
    template <class T> void Set(T& field, T to) {
        if (field == to) return;
        field = to;
        Layout::MarkDirty(Owner());
    }
    template <class Visit> void ForEachChild(Visit&& visit) const;

    // Both paddings along an axis; the one at the left or upper edge; and 0, 0.5 or 1 for how far towards the right or
    // lower edge the children stand.
    float PaddingAlong(Axis axis) const;
    float PaddingBefore(Axis axis) const { return axis == Axis::Horizontal ? padding.left : padding.top; }
    float AlignmentAlong(Axis axis) const;

private:
    friend struct Describe<LayoutGroup>;
    Edges padding;
    Alignment alignment = Alignment::TopLeft;
};
