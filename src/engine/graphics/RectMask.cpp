/*
 * Works out the rectangle that a mask lets through and passes clipping areas on to whatever
 * registered with it. Enabling or disabling a mask tells all clippables below, which can then look
 * up the nearest active mask with Above. CullRegistered later hands each registered one the area
 * in canvas space.
 */
#include "engine/graphics/RectMask.h"

#include "engine/assets/Registered.h"
#include "engine/frame/Guard.h"
#include "engine/layout/Canvas.h"
#include "engine/objects/SceneObject.h"

template <> struct Describe<RectMask> {
    static constexpr std::string_view name = "RectMask";
    static constexpr FieldList fields{
        Member<&RectMask::padding>,
        Member<&RectMask::softness>,
    };
};
template struct Registered<RectMask>;

void RectMask::Register(IClippable& clippable) {
    if (std::find(clippables.begin(), clippables.end(), &clippable) == clippables.end())
        clippables.push_back(&clippable);
}
void RectMask::Unregister(IClippable& clippable) {
    // Leaves a gap instead of erasing, so that a clippable may unregister during the loop in
    // CullRegistered without shifting the others; the next culling removes the gaps.
    std::replace(clippables.begin(), clippables.end(), &clippable, static_cast<IClippable*>(nullptr));
}

// The search starts at the parent, so a mask never counts for its own object.
RectMask* RectMask::Above(SceneObject const& object) {
    for (SceneObject const* at = object.Parent(); at; at = at->Parent())
        if (RectMask* const mask = at->Get<RectMask>(); mask && mask->ActiveAndEnabled()) return mask;
    return nullptr;
}

static Rect Around(std::array<Vector2, 4> const& corners) {
    Vector2 low = corners[0], high = corners[0];
    for (Vector2 const corner : corners) {
        low = {std::min(low.x, corner.x), std::min(low.y, corner.y)};
        high = {std::max(high.x, corner.x), std::max(high.y, corner.y)};
    }
    return Rect::FromCorners(low, high);
}

static std::array<Vector2, 4> Corners(Rect const& area, Affine const& to) {
    return {to(area.Min()), to({area.x, area.y + area.height}), to(area.Max()), to({area.x + area.width, area.y})};
}

// The result is upright even when the mask is turned: a square of 100 turned by 45 degrees gives a
// box of about 141.
Rect RectMask::Area() const {
    Rect const own = Transform().Rectangle();
    return Around(Corners({own.x + padding.left, own.y + padding.bottom, own.width - padding.left - padding.right,
                           own.height - padding.bottom - padding.top},
                          Transform().ToWorld()));
}

bool RectMask::Shows(SceneObject const& object, Vector2 worldPoint) {
    for (RectMask* mask = Above(object); mask; mask = Above(mask->Owner()))
        if (!mask->Area().Contains(worldPoint)) return false;
    return true;
}

void RectMask::CullRegistered(Rect const& worldArea, bool valid) {
    std::erase(clippables, nullptr);
    if (clippables.empty()) return;
    Canvas const* const canvas = Canvas::Of(Owner());
    Rect const area = canvas ? Around(Corners(worldArea, canvas->Transform().ToWorld().Inverse())) : worldArea;
    // Goes by index because Cull may register more clippables, and growing the vector would
    // invalidate iterators.
    for (std::size_t i = 0; i < clippables.size(); ++i)
        if (IClippable* const clippable = clippables[i])
            Guard("Culling below " + Owner().Name(), [&] { clippable->Cull(area, valid); });
}

void RectMask::TellAllBelow() {
    for (IClippable* const clippable : Owner().GetAllBelow<IClippable>(true)) clippable->RecalculateClipping();
}
