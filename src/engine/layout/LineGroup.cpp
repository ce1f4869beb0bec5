/*
 * Measures and places children in a row or a column. Measuring and placing both start from
 * SizesOfChild, so the sizes a group asks for and those it hands out follow the same rules. Along
 * the line a child's place depends on the total and on the children before it, so all are placed
 * in one walk. Across the line each child is placed by itself, which is what lets ArrangeAlone
 * redo a single one.
 */
#include "engine/layout/LineGroup.h"

#include "engine/layout/LayoutGroupFields.h"

template <> struct Describe<LineGroup> {
    using Base = LayoutGroup;
    static constexpr FieldList fields{
        Member<&LineGroup::spacing>,     Member<&LineGroup::controlWidth>, Member<&LineGroup::controlHeight>,
        Member<&LineGroup::expandWidth>, Member<&LineGroup::expandHeight>,
    };
};
template <> struct Describe<HorizontalGroup> {
    using Base = LineGroup;
    static constexpr std::string_view name = "HorizontalGroup";
    static constexpr FieldList fields{};
};
template <> struct Describe<VerticalGroup> {
    using Base = LineGroup;
    static constexpr std::string_view name = "VerticalGroup";
    static constexpr FieldList fields{};
};
// Explicit instantiation makes the compiler emit Registered for this type, though nothing else
// here uses it.
template struct Registered<HorizontalGroup>;
template struct Registered<VerticalGroup>;

void LineGroup::SetControl(bool width, bool height) {
    Set(controlWidth, width);
    Set(controlHeight, height);
}
void LineGroup::SetExpand(bool width, bool height) {
    Set(expandWidth, width);
    Set(expandHeight, height);
}

LayoutSizes LineGroup::SizesOfChild(SceneObject& child, Axis axis) const {
    LayoutSizes sizes;
    if (SizesChildren(axis)) {
        sizes = Layout::SizesOf(child, axis);
    } else {
        // With least and preferred equal, a child that is not controlled keeps its slot however
        // tight the room gets.
        sizes.min = sizes.preferred = Along(axis, child.Transform().Size());
        sizes.flexible = 0;
    }
    // Raises a child that asks for less, but leaves a larger wish alone: 0 becomes 1, 1.35 stays
    // 1.35.
    if (Expands(axis)) sizes.flexible = std::max(sizes.flexible, 1.f);
    return sizes;
}

// Along the line the sizes add up; across it the largest counts.
LayoutSizes LineGroup::Sizes(Axis axis) const {
    LayoutSizes total{0, 0, 0};
    bool any = false;
    ForEachChild([&](SceneObject& child) {
        LayoutSizes const sizes = SizesOfChild(child, axis);
        if (axis == line) {
            // The first child has no gap before it: three of 100 with spacing 12 come to 324.
            float const gap = any ? spacing : 0;
            total = {total.min + sizes.min + gap, total.preferred + sizes.preferred + gap,
                     total.flexible + sizes.flexible};
        } else {
            total = {std::max(total.min, sizes.min), std::max(total.preferred, sizes.preferred),
                     std::max(total.flexible, sizes.flexible)};
        }
        any = true;
    });
    total.min += PaddingAlong(axis);
    total.preferred = std::max(total.min, total.preferred + PaddingAlong(axis));
    return total;
}

void LineGroup::ArrangeChildren(Axis axis) {
    if (axis == line)
        ArrangeAlong();
    else
        ForEachChild([&](SceneObject& child) { PlaceAcross(child, axis); });
}

bool LineGroup::ArrangeAlone(SceneObject& child, Axis axis) {
    // A new size along the line would move the siblings too, so the caller is told that one child
    // alone won't do.
    if (axis == line) return false;
    PlaceAcross(child, axis);
    return true;
}

void LineGroup::ArrangeAlong() {
    LayoutSizes const total = Sizes(line);
    float const room = Along(line, Transform().Size());
    float const surplus = std::max(room - total.preferred, 0.f);
    // Two children that prefer 100 each and flex by 1 and 1.35, in 400 without padding or spacing:
    // the surplus 200 / 2.35 is about 85.1, so the slots are 185.1 and 214.9.
    float const share = total.flexible > 0 ? surplus / total.flexible : 0;
    // Where not all get what they prefer, all come equally far from the least to what they prefer.
    float const granted =
        total.preferred > total.min ? std::clamp((room - total.min) / (total.preferred - total.min), 0.f, 1.f) : 1;

    // Alignment moves the whole line only when no child is flexible; otherwise the surplus is
    // already in the slots.
    float at = PaddingBefore(line) + (total.flexible > 0 ? 0 : surplus * AlignmentAlong(line));
    ForEachChild([&](SceneObject& child) {
        LayoutSizes const sizes = SizesOfChild(child, line);
        float const slot = Lerp(sizes.min, sizes.preferred, granted) + sizes.flexible * share;
        if (SizesChildren(line))
            Layout::Place(child, line, at, slot);
        else
            Layout::Place(child, line, at + (slot - sizes.preferred) * AlignmentAlong(line));
        at += slot + spacing;
    });
}

// Across the line no child minds the others.
void LineGroup::PlaceAcross(SceneObject& child, Axis axis) {
    float const room = Along(axis, Transform().Size()) - PaddingAlong(axis);
    LayoutSizes const sizes = SizesOfChild(child, axis);
    // For a flexible child the upper bound must not fall below the least size, or clamp would have
    // crossed bounds: with room 50 and a least size of 80, the child gets 80.
    float const most = sizes.flexible > 0 ? std::max(room, sizes.min) : sizes.preferred;
    float const size = SizesChildren(axis) ? std::clamp(room, sizes.min, most) : sizes.preferred;
    // A child larger than the room gives a negative difference: centred, 120 in 100 starts 10
    // before the padding's edge and spills over equally on both sides.
    float const offset = PaddingBefore(axis) + (room - size) * AlignmentAlong(axis);
    Layout::Place(child, axis, offset, SizesChildren(axis) ? size : -1);
}
