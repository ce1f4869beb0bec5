/*
 * Turns the mask's culling calls into switching `content` on and off. `Cull` compares rectangles
 * and records the answer, and `Update` applies it after a change. `RegisterWith` moves the
 * registration from one mask to the next and remembers the present one in `parentRectMask`.
 */
#include "ui/layout/CullOptimizer.h"

#include "engine/assets/Registered.h"
#include "engine/layout/Canvas.h"

template <> struct Describe<CullOptimizer> {
    static constexpr std::string_view name = "CullOptimizer";
    static constexpr FieldList fields{Member<&CullOptimizer::content>};
};
template struct Registered<CullOptimizer>;

void CullOptimizer::Update() {
    if (std::exchange(stateChanged, false)) content->SetActive(visible);
}

void CullOptimizer::Cull(Rect const& area, bool valid) {
    auto const corners = Transform().WorldCorners();
    Canvas const* const canvas = Canvas::Of(Owner());
    auto const onCanvas = [&](Vector2 point) { return canvas ? canvas->Transform().FromWorld(point) : point; };
    // Opposite corners span the rectangle; the minimum and maximum below put them in order if the
    // conversion flips an axis.
    Vector2 const a = onCanvas(corners[0]), b = onCanvas(corners[2]);
    Rect const own =
        Rect::FromCorners({std::min(a.x, b.x), std::min(a.y, b.y)}, {std::max(a.x, b.x), std::max(a.y, b.y)});

    bool const seen = valid && area.Overlaps(own);
    // Two changes between updates leave the flag set, and `Update` then just sets the same state
    // again.
    if (std::exchange(visible, seen) != seen) stateChanged = true;
}

void CullOptimizer::RegisterWith(RectMask* mask) {
    if (parentRectMask && parentRectMask.Get() != mask) parentRectMask->Unregister(*this);
    if (mask) mask->Register(*this);
    parentRectMask = mask;
}
