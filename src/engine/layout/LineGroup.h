// Places children in a row or a column. Texts and groups get what their content needs, other children keep the size
// they were written with, and a `LayoutElement` overrules both. What room is left is shared out by flexible sizes: 1
// against 1.35 makes the second that much wider.
//
//     <VerticalGroup spacing="12" padding="16 16 16 16" alignment="Top"/>
#pragma once
#include "engine/layout/LayoutGroup.h"

class LineGroup : public LayoutGroup {
public:
    float Spacing() const { return spacing; }
    void SetSpacing(float to) { Set(spacing, to); }

    // Whether children get their sizes from here at all; and whether all of them share what room is left, also those
    // that don't ask for it.
    void SetControl(bool width, bool height);
    void SetExpand(bool width, bool height);

    LayoutSizes Sizes(Axis axis) const override;
    void ArrangeChildren(Axis axis) override;
    bool ArrangeAlone(SceneObject& child, Axis axis) override;
    bool SizesChildren(Axis axis) const override { return axis == Axis::Horizontal ? controlWidth : controlHeight; }

protected:
    explicit LineGroup(Axis direction)
        : line(direction) {}

private:
    friend struct Describe<LineGroup>;
    bool Expands(Axis axis) const { return axis == Axis::Horizontal ? expandWidth : expandHeight; }
    LayoutSizes SizesOfChild(SceneObject& child, Axis axis) const;
    void ArrangeAlong();
    void PlaceAcross(SceneObject& child, Axis axis);

    Axis line;
    float spacing = 0;
    bool controlWidth = true;
    bool controlHeight = true;
    bool expandWidth = false;
    bool expandHeight = false;
};

class HorizontalGroup : public LineGroup {
public:
    HorizontalGroup()
        : LineGroup(Axis::Horizontal) {}
};

class VerticalGroup : public LineGroup {
public:
    VerticalGroup()
        : LineGroup(Axis::Vertical) {}
};
