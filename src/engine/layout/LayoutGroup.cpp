/*
 * Marks layout dirty around a group that is switched off, and turns padding and alignment into
 * numbers for one axis.
 */
#include "engine/layout/LayoutGroup.h"

#include "engine/objects/SceneObject.h"

// The group above no longer hears of this one's children.
void LayoutGroup::OnDisable() {
    Layout::MarkDirty(Owner());
    if (SceneObject* const parent = Owner().Parent()) Layout::MarkDirty(*parent);
}

float LayoutGroup::PaddingAlong(Axis axis) const {
    return axis == Axis::Horizontal ? padding.left + padding.right : padding.top + padding.bottom;
}

float LayoutGroup::AlignmentAlong(Axis axis) const {
    // Relies on the enum running row by row, three to a row: Bottom is 7, so 7 % 3 = 1 gives 0.5
    // across and 7 / 3 = 2 gives 1 down.
    int const place = static_cast<int>(alignment);
    return 0.5f * static_cast<float>(axis == Axis::Horizontal ? place % 3 : place / 3);
}
