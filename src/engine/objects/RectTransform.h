// Where an object is: a rectangle hung to its parent's by anchors, with a pivot around which it turns and scales.
//
// Anchors are fractions of the parent's rectangle. Where they coincide, the size is `SizeDelta`; where they are apart,
// the rectangle stretches with the parent and `SizeDelta` is what it is larger than the distance between them.
#pragma once
#include <array>
#include <cstdint>

#include "engine/values/Geometry.h"

class SceneObject;

class RectTransform {
public:
    explicit RectTransform(SceneObject& object)
        : owner(object) {}
    SceneObject& Owner() const { return owner; }

    Vector2 AnchorMin() const { return anchorMin; }
    Vector2 AnchorMax() const { return anchorMax; }
    Vector2 Pivot() const { return pivot; }
    Vector2 SizeDelta() const { return sizeDelta; }
    Vector2 AnchoredPosition() const { return anchoredPosition; }
    Vector2 Scale() const { return scale; }
    // Degrees, counter-clockwise.
    float Rotation() const { return rotation; }
    // Degrees about the upright axis: a card that turns over gets narrower.
    float Turn() const { return turn; }

    void SetAnchors(Vector2 min, Vector2 max);
    void SetPivot(Vector2 to);
    void SetSizeDelta(Vector2 to);
    void SetAnchoredPosition(Vector2 to);
    void SetScale(Vector2 to);
    void SetRotation(float degrees);
    void SetTurn(float degrees);

    // From the lower left anchor to the lower left corner, from the upper right anchor to the upper right corner.
    Vector2 OffsetMin() const { return anchoredPosition - sizeDelta * pivot; }
    Vector2 OffsetMax() const { return anchoredPosition + sizeDelta * (Vector2{1, 1} - pivot); }
    void SetOffsets(Vector2 min, Vector2 max);

    // The size in canvas units, whatever the anchors are.
    Vector2 Size() const { return Rectangle().Size(); }
    void SetSize(Vector2 size);
    void SetWidth(float width);
    void SetHeight(float height);

    // Moves the pivot but leaves the rectangle where it is on screen.
    void MovePivot(Vector2 to);

    // The rectangle in the object's own space, whose origin is the pivot.
    Rect const& Rectangle() const;
    // The pivot in the parent's own space.
    Vector2 LocalPosition() const;
    void SetLocalPosition(Vector2 to);
    // The pivot in world space.
    Vector2 Position() const;
    void SetPosition(Vector2 to);

    // From the object's own space to the world's, and between the spaces of two objects.
    Affine const& ToWorld() const;
    Vector2 ToWorld(Vector2 own) const { return ToWorld()(own); }
    Vector2 FromWorld(Vector2 point) const { return ToWorld().Inverse()(point); }
    Vector2 To(RectTransform const& other, Vector2 own) const { return other.FromWorld(ToWorld(own)); }

    // Bottom left, top left, top right, bottom right, in world space.
    std::array<Vector2, 4> WorldCorners() const;

    // Counts up each time the place in the world or the size may have changed: whoever keeps something derived
    // compares.
    std::uint32_t Version() const { return version; }

    // The hierarchy above has changed; the rectangle is worked out anew when next asked for.
    void Invalidate() { Invalidate(Touches::Rectangle); }

private:
    friend class Lifecycle;
    void Refresh() const;
    Vector2 AnchorPoint() const;
    // What a change makes other than it was: only the place in the world, or the own rectangle as well.
    enum class Touches { Place, Rectangle };
    void Invalidate(Touches what);
    template <class T> void Change(T& field, T const& to, Touches what);

    SceneObject& owner;
    Vector2 anchorMin{0.5f, 0.5f};
    Vector2 anchorMax{0.5f, 0.5f};
    Vector2 pivot{0.5f, 0.5f};
    Vector2 sizeDelta{100, 100};
    Vector2 anchoredPosition;
    Vector2 scale{1, 1};
    float rotation = 0;
    float turn = 0;

    mutable Rect rectangle;
    mutable Affine world;
    Rect noticed{0, 0, -1, -1};
    std::uint32_t version = 1;
    mutable bool stale = true;
    mutable bool rectangleStale = true;
    bool listed = false; // among those whose components may have to hear of a new size
};
