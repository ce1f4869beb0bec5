#include "engine/layout/LineGroup.h"

#include "engine/layout/LayoutGroupFields.h"

template <> struct Describe<LineGroup> {
    using Base = LayoutGroup;
    static constexpr std::tuple fields{
        Field{"spacing", &LineGroup::spacing},
        Field{"controlWidth", &LineGroup::controlWidth},
        Field{"controlHeight", &LineGroup::controlHeight},
        Field{"expandWidth", &LineGroup::expandWidth},
        Field{"expandHeight", &LineGroup::expandHeight},
    };
};
template <> struct Describe<HorizontalGroup> {
    using Base = LineGroup;
    static constexpr std::string_view name = "HorizontalGroup";
    static constexpr std::tuple fields{};
};
template <> struct Describe<VerticalGroup> {
    using Base = LineGroup;
    static constexpr std::string_view name = "VerticalGroup";
    static constexpr std::tuple fields{};
};
static Registered<HorizontalGroup> const horizontal;
static Registered<VerticalGroup> const vertical;

void LineGroup::SetControl(bool width, bool height) {
    Set(controlWidth, width);
    Set(controlHeight, height);
}
void LineGroup::SetExpand(bool width, bool height) {
    Set(expandWidth, width);
    Set(expandHeight, height);
}

LayoutWish LineGroup::WishOfChild(SceneObject& child, Axis axis) const {
    LayoutWish wish;
    if (SizesChildren(axis)) {
        wish = Layout::WishOf(child, axis);
    } else {
        wish.min = wish.preferred = Along(axis, child.Transform().Size());
        wish.flexible = 0;
    }
    if (Expands(axis)) wish.flexible = std::max(wish.flexible, 1.f);
    return wish;
}

// Along the line the wishes add up; across it the largest counts.
LayoutWish LineGroup::Wish(Axis axis) const {
    LayoutWish total{0, 0, 0};
    bool any = false;
    ForEachChild([&](SceneObject& child) {
        LayoutWish const wish = WishOfChild(child, axis);
        if (axis == line) {
            float const gap = any ? spacing : 0;
            total = {total.min + wish.min + gap, total.preferred + wish.preferred + gap,
                     total.flexible + wish.flexible};
        } else {
            total = {std::max(total.min, wish.min), std::max(total.preferred, wish.preferred),
                     std::max(total.flexible, wish.flexible)};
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
    if (axis == line) return false;
    PlaceAcross(child, axis);
    return true;
}

void LineGroup::ArrangeAlong() {
    LayoutWish const total = Wish(line);
    float const room = Along(line, Transform().Size());
    float const surplus = std::max(room - total.preferred, 0.f);
    float const share = total.flexible > 0 ? surplus / total.flexible : 0;
    // Where not all get what they prefer, all come equally far from the least to what they prefer.
    float const granted =
        total.preferred > total.min ? std::clamp((room - total.min) / (total.preferred - total.min), 0.f, 1.f) : 1;

    float at = PaddingBefore(line) + (total.flexible > 0 ? 0 : surplus * AlignmentAlong(line));
    ForEachChild([&](SceneObject& child) {
        LayoutWish const wish = WishOfChild(child, line);
        float const slot = Lerp(wish.min, wish.preferred, granted) + wish.flexible * share;
        if (SizesChildren(line))
            Layout::Place(child, line, at, slot);
        else
            Layout::Place(child, line, at + (slot - wish.preferred) * AlignmentAlong(line));
        at += slot + spacing;
    });
}

// Across the line no child minds the others.
void LineGroup::PlaceAcross(SceneObject& child, Axis axis) {
    float const room = Along(axis, Transform().Size()) - PaddingAlong(axis);
    LayoutWish const wish = WishOfChild(child, axis);
    float const most = wish.flexible > 0 ? std::max(room, wish.min) : wish.preferred;
    float const size = SizesChildren(axis) ? std::clamp(room, wish.min, most) : wish.preferred;
    float const offset = PaddingBefore(axis) + (room - size) * AlignmentAlong(axis);
    Layout::Place(child, axis, offset, SizesChildren(axis) ? size : -1);
}
