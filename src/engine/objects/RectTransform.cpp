#include "engine/objects/RectTransform.h"

#include "engine/objects/Lifecycle.h"

template <class T> void RectTransform::Change(T& field, T const& to) {
    if (field == to) return;
    field = to;
    Invalidate();
}

void RectTransform::SetAnchors(Vector2 min, Vector2 max) {
    Change(anchorMin, min);
    Change(anchorMax, max);
}
void RectTransform::SetPivot(Vector2 to) { Change(pivot, to); }
void RectTransform::SetSizeDelta(Vector2 to) { Change(sizeDelta, to); }
void RectTransform::SetAnchoredPosition(Vector2 to) { Change(anchoredPosition, to); }
void RectTransform::SetScale(Vector2 to) { Change(scale, to); }
void RectTransform::SetRotation(float degrees) { Change(rotation, degrees); }
void RectTransform::SetTurn(float degrees) { Change(turn, degrees); }

void RectTransform::SetOffsets(Vector2 min, Vector2 max) {
    Change(sizeDelta, max - min);
    Change(anchoredPosition, min + sizeDelta * pivot);
}

void RectTransform::SetSize(Vector2 size) { SetSizeDelta(sizeDelta + size - Size()); }
void RectTransform::SetWidth(float width) { SetSize({width, Size().y}); }
void RectTransform::SetHeight(float height) { SetSize({Size().x, height}); }

void RectTransform::MovePivot(Vector2 to) {
    Vector2 const moved = Size() * (to - pivot);
    Affine const turned = ToWorld();
    Vector2 const place = turned(moved);
    SetPivot(to);
    SetPosition(place);
}

void RectTransform::Invalidate() {
    if (stale) return;
    stale = true;
    ++version;
    Lifecycle::Moved(*this);
    for (auto const& child : owner.Children()) child->Transform().Invalidate();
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
    rectangle = {-size.x * pivot.x, -size.y * pivot.y, size.x, size.y};

    Vector2 const place = AnchorPoint() + anchoredPosition;
    float const sine = std::sin(rotation * std::numbers::pi_v<float> / 180);
    float const cosine = std::cos(rotation * std::numbers::pi_v<float> / 180);
    float const narrowed = turn == 0 ? scale.x : scale.x * std::cos(turn * std::numbers::pi_v<float> / 180);
    world = above * Affine{cosine * narrowed, sine * narrowed, -sine * scale.y, cosine * scale.y, place.x, place.y};
    stale = false;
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
