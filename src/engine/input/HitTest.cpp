/*
 * Finds the object under a point by walking the canvas layers and their hierarchies against the
 * order of drawing, so that the first hit is the one in front. The search for a finger starts from
 * that exact answer and then measures how far each shown control is from the finger. A near
 * control wins only if the exact search, repeated at its nearest point, finds that control or
 * something below it. Nothing is kept between calls.
 */
#include "engine/input/HitTest.h"

#include "engine/controls/Control.h"
#include "engine/graphics/CanvasGroup.h"
#include "engine/graphics/Graphic.h"
#include "engine/graphics/RectMask.h"
#include "engine/layout/Canvas.h"
#include "engine/layout/Screen.h"

// In canvas units. A control 50 wide answers up to (80 - 50) / 2 = 15 beyond either side, one of
// 80 or more only within its own width.
static constexpr float fingerSize = 80;

// Takes the same point twice: in the object's own space for the graphic's shape, in world space
// for the masks.
static bool IsHit(Graphic const& graphic, Vector2 own, Vector2 world) {
    return graphic.Tappable() && graphic.ActiveAndEnabled() && graphic.Hits(own) &&
           Canvas::Of(graphic.Owner())->Tappable() && CanvasGroup::AllowsTapsOn(graphic.Owner()) &&
           RectMask::Shows(graphic.Owner(), world);
}

// Later children are drawn on top, and children on top of their parent.
static SceneObject* FrontmostIn(SceneObject& object, Vector2 world) {
    if (object.Transform().ToWorld().Determinant() == 0) return nullptr; // there is nothing of it to be touched
    for (std::size_t i = object.ChildCount(); i-- > 0;) {
        SceneObject& child = object.Child(i);
        // Nested layers are left out because ObjectAt visits them by themselves, in their own
        // order.
        if (!child.ActiveSelf() || child.Destroyed() || Canvas::IsLayer(child)) continue;
        // Children are asked before the parent's rectangle is checked, so a child that sticks out
        // of its parent can still be hit.
        if (SceneObject* const found = FrontmostIn(child, world)) return found;
    }
    Vector2 const own = object.Transform().FromWorld(world);
    if (!object.Transform().Rectangle().Contains(own)) return nullptr;
    for (Graphic const* const graphic : object.GetAll<Graphic>())
        if (IsHit(*graphic, own, world)) return &object;
    return nullptr;
}

SceneObject* HitTest::ObjectAt(Vector2 pixel) {
    std::vector<Canvas*> const& layers = Canvas::Layers();
    for (std::size_t i = layers.size(); i-- > 0;)
        if (SceneObject* const found = FrontmostIn(layers[i]->Owner(), Screen::ToWorld(pixel))) return found;
    return nullptr;
}

static bool IsOnOrBelow(SceneObject const* object, SceneObject const& other) {
    return object && (object == &other || object->IsBelow(other));
}

namespace {
// A control that a finger has nearly hit.
struct NearMiss {
    Control* control = nullptr;
    Vector2 nearest; // the point of its picture that is nearest to the finger, in world space
    float distance = 0;
};
}

// Distances are in canvas units; `unit` is the world length of one. A control of 40 by 100 has a
// reach of 20 sideways and, as -10 becomes 0, none up or down: a finger 15 to its right is a near
// miss, one 25 away is not.
static std::optional<NearMiss> Near(Control& control, Vector2 world, float unit) {
    RectTransform const& place = control.Transform();
    Affine const& toWorld = place.ToWorld();
    // The lengths of the transformed axes, so a rotated control is measured correctly too.
    Vector2 const scale{std::hypot(toWorld.a, toWorld.b) / unit, std::hypot(toWorld.c, toWorld.d) / unit};
    if (scale.x <= 0 || scale.y <= 0) return std::nullopt;

    Rect const own = place.Rectangle();
    Vector2 const finger = place.FromWorld(world);
    Vector2 const nearest{std::clamp(finger.x, own.x, own.x + own.width),
                          std::clamp(finger.y, own.y, own.y + own.height)};
    Vector2 const missedBy = (finger - nearest) * scale;
    Vector2 const reach{(fingerSize - own.width * scale.x) / 2, (fingerSize - own.height * scale.y) / 2};
    if (std::abs(missedBy.x) > std::max(reach.x, 0.f) || std::abs(missedBy.y) > std::max(reach.y, 0.f))
        return std::nullopt;
    // A hair inside, so that the hit test finds it.
    return NearMiss{&control, toWorld(Lerp(nearest, own.Center(), 0.01f)), missedBy.Length()};
}

SceneObject* HitTest::ObjectForFinger(Vector2 pixel) {
    if (Canvas::Layers().empty()) return nullptr;
    SceneObject* const exact = ObjectAt(pixel);
    Control const* const hit = exact ? exact->GetAbove<Control>() : nullptr;
    Vector2 const world = Screen::ToWorld(pixel);
    // Pixels per canvas unit times world height per pixel. The frontmost layer's scale serves for
    // the controls of all layers.
    float const unit = Canvas::Layers().back()->Root().ScaleFactor() * Screen::worldHeight / Screen::Size().y;

    NearMiss best;
    for (Control* const control : Control::Shown()) {
        if (control == hit) continue;
        auto const near = Near(*control, world, unit);
        // Of two equally near controls the first one stays. This cheap test comes before the one
        // for sight, which searches all layers again.
        if (!near || (best.control && near->distance >= best.distance)) continue;
        // What is hit outright gives way only to what lies on it.
        if (hit && !hit->Transform().Rectangle().Contains(hit->Transform().FromWorld(near->nearest))) continue;
        // The mask is asked about the finger's own place, the hit test about the nearest point on
        // the control.
        bool const inSight = RectMask::Shows(control->Owner(), world) &&
                             IsOnOrBelow(ObjectAt(Screen::FromWorld(near->nearest)), control->Owner());
        if (inSight && control->AnswersTaps()) best = *near;
    }
    return best.control ? &best.control->Owner() : exact;
}
