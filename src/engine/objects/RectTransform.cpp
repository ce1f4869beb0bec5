/*
 * Works out rectangles and world matrices only when asked. Setters store a value through Change,
 * and Invalidate marks the transform and what lies below it as stale; Rectangle and ToWorld then
 * call Refresh, which brings the parents up to date first. So a fresh transform has only fresh
 * ones above it, and Invalidate relies on this when it stops at a stale one.
 */
#include "engine/objects/RectTransform.h"

#include "engine/objects/Lifecycle.h"

template <class T> void RectTransform::Change(T& field, T const& to, Touches what) {
    if (field == to) return;
    field = to;
    Invalidate(what);
}

void RectTransform::SetAnchors(Vector2 min, Vector2 max) {
    Change(anchorMin, min, Touches::Rectangle);
    Change(anchorMax, max, Touches::Rectangle);
}
void RectTransform::SetPivot(Vector2 to) { Change(pivot, to, Touches::Rectangle); }
void RectTransform::SetSizeDelta(Vector2 to) { Change(sizeDelta, to, Touches::Rectangle); }
void RectTransform::SetAnchoredPosition(Vector2 to) { Change(anchoredPosition, to, Touches::Place); }
void RectTransform::SetScale(Vector2 to) { Change(scale, to, Touches::Place); }
void RectTransform::SetRotation(float degrees) { Change(rotation, degrees, Touches::Place); }
void RectTransform::SetTurn(float degrees) { Change(turn, degrees, Touches::Place); }

void RectTransform::SetOffsets(Vector2 min, Vector2 max) {
    // The size goes first because the position uses it. Offsets (10, 20) and (-30, -40) with a
    // centred pivot give a size delta of (-40, -60) and a position of (-10, -10).
    SetSizeDelta(max - min);
    SetAnchoredPosition(min + sizeDelta * pivot);
}

// Adds only the difference, so the stretched part stays. In a parent 400 wide with anchors 0 and
// 1, a delta of -40 gives 360; asking for 300 makes it -100.
void RectTransform::SetSize(Vector2 size) { SetSizeDelta(sizeDelta + size - Size()); }
void RectTransform::SetWidth(float width) { SetSize({width, Size().y}); }
void RectTransform::SetHeight(float height) { SetSize({Size().x, height}); }

void RectTransform::MovePivot(Vector2 to) {
    // Taken before the pivot changes, since own coordinates count from the old one.
    Vector2 const place = ToWorld(Size() * (to - pivot));
    SetPivot(to);
    SetPosition(place);
}

// What moves takes its children along, but only those that stretch with it get another rectangle.
void RectTransform::Invalidate(Touches what) {
    bool const rectangleToo = what == Touches::Rectangle && !rectangleStale;
    // Already stale means all below is stale too. Only a rectangle that was still valid until now
    // needs another pass.
    if (stale && !rectangleToo) return;
    stale = true;
    ++version;
    if (rectangleToo) {
        rectangleStale = true;
        Lifecycle::Resized(*this);
    }
    for (auto const& child : owner.Children()) {
        RectTransform& below = child->transform;
        bool const stretches = below.anchorMin != below.anchorMax;
        below.Invalidate(rectangleToo && stretches ? Touches::Rectangle : Touches::Place);
    }
}

// The anchor's place for the pivot, in the parent's own space.
Vector2 RectTransform::AnchorPoint() const {
    if (!owner.parent) return {};
    Rect const& around = owner.parent->transform.Rectangle();
    return around.Min() + around.Size() * (anchorMin + (anchorMax - anchorMin) * pivot);
}

void RectTransform::Refresh() const {
    if (!stale) return;
    Affine above;
    Vector2 aroundSize;
    if (owner.parent) {
        above = owner.parent->transform.ToWorld();
        aroundSize = owner.parent->transform.Rectangle().Size();
    }
    Vector2 const size = aroundSize * (anchorMax - anchorMin) + sizeDelta;
    // The origin is the pivot: 100 by 100 with a centred pivot gives {-50, -50, 100, 100}.
    rectangle = {-size.x * pivot.x, -size.y * pivot.y, size.x, size.y};

    Vector2 const place = AnchorPoint() + anchoredPosition;
    float const sine = std::sin(rotation * std::numbers::pi_v<float> / 180);
    float const cosine = std::cos(rotation * std::numbers::pi_v<float> / 180);
    // A turn of 60 degrees halves the width; beyond 90 the factor is negative and mirrors it.
    float const narrowed = turn == 0 ? scale.x : scale.x * std::cos(turn * std::numbers::pi_v<float> / 180);
    world = above * Affine{cosine * narrowed, sine * narrowed, -sine * scale.y, cosine * scale.y, place.x, place.y};
    stale = rectangleStale = false;
}

Rect const& RectTransform::Rectangle() const {
    Refresh();
    return rectangle;
}
Affine const& RectTransform::ToWorld() const {
    Refresh();
    return world;
}

Vector2 RectTransform::LocalPosition() const { return AnchorPoint() + anchoredPosition; }
void RectTransform::SetLocalPosition(Vector2 to) { SetAnchoredPosition(to - AnchorPoint()); }
Vector2 RectTransform::Position() const { return ToWorld()({0, 0}); }
void RectTransform::SetPosition(Vector2 to) {
    SetLocalPosition(owner.parent ? owner.parent->transform.FromWorld(to) : to);
}

std::array<Vector2, 4> RectTransform::WorldCorners() const {
    Rect const own = Rectangle();
    Affine const& out = ToWorld();
    return {out(own.Min()), out({own.x, own.y + own.height}), out(own.Max()), out({own.x + own.width, own.y})};
}
