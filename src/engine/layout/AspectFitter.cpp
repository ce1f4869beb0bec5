/*
 * Gives an object its width, its height or both from one ratio, as the self step of a layout pass.
 * Enabling, a new parent, changed fields and the setters only mark the object dirty; ArrangeSelf
 * does the work later, once for each axis.
 */
#include "engine/layout/AspectFitter.h"

#include "engine/assets/Registered.h"
#include "engine/layout/Layout.h"
#include "engine/objects/SceneObject.h"

template <> struct Names<AspectMode> {
    static constexpr std::pair<AspectMode, std::string_view> entries[]{
        {AspectMode::None, "None"},
        {AspectMode::WidthControlsHeight, "WidthControlsHeight"},
        {AspectMode::HeightControlsWidth, "HeightControlsWidth"},
        {AspectMode::FitInParent, "FitInParent"},
        {AspectMode::CoverParent, "CoverParent"},
    };
};
template <> struct Describe<AspectFitter> {
    static constexpr std::string_view name = "AspectFitter";
    static constexpr FieldList fields{
        Member<&AspectFitter::mode>,
        Member<&AspectFitter::ratio>,
    };
};
template struct Registered<AspectFitter>;

void AspectFitter::OnEnable() { Layout::MarkDirty(Owner()); }

void AspectFitter::SetMode(AspectMode to) {
    mode = to;
    Layout::MarkDirty(Owner());
}
void AspectFitter::SetRatio(float to) {
    ratio = to;
    Layout::MarkDirty(Owner());
}

void AspectFitter::ArrangeSelf(Axis axis) {
    // A ratio of zero or less would divide by zero or turn sizes negative, so the object keeps its
    // size.
    if (ratio <= 0) return;
    Vector2 const size = Transform().Size();
    if (mode == AspectMode::HeightControlsWidth && axis == Axis::Horizontal) Transform().SetWidth(size.y * ratio);
    if (mode == AspectMode::WidthControlsHeight && axis == Axis::Vertical) Transform().SetHeight(size.x / ratio);
    // Needs both sides of the parent, so it waits for the vertical pass, when widths are settled.
    if ((mode == AspectMode::FitInParent || mode == AspectMode::CoverParent) && axis == Axis::Vertical) FillParent();
}

// It stays stretched between the parent's edges, so that a parent that changes brings it back here.
void AspectFitter::FillParent() {
    SceneObject const* const parent = Owner().Parent();
    if (!parent) return;
    Vector2 const room = parent->Transform().Size();
    // Fitting takes the full width if the height that follows has room, covering if it has not. In
    // a parent of 200 by 100 with ratio 1, fitting gives 100 by 100 and covering 200 by 200.
    bool const asWide = (room.x / ratio <= room.y) == (mode == AspectMode::FitInParent);
    Vector2 const size = asWide ? Vector2{room.x, room.x / ratio} : Vector2{room.y * ratio, room.y};
    Transform().SetAnchors({0, 0}, {1, 1});
    Transform().SetSizeDelta(size - room);
    // Centres the object whatever its pivot: 100 narrower than the parent with the pivot at its
    // left edge, it moves right by 50.
    Transform().SetAnchoredPosition((size - room) * (Transform().Pivot() - Vector2{0.5f, 0.5f}));
}
