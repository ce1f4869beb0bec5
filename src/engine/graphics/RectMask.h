// Shows what is below it only inside its rectangle: the window of a scroll list. The edges can fade out.
#pragma once
#include <vector>

#include "engine/graphics/Sprite.h"
#include "engine/objects/Component.h"

template <class T> struct Describe;

// Hears before each drawing what the mask that it is registered with lets through.
class IClippable {
public:
    virtual ~IClippable() = default;
    // The rectangle in the space of the mask's canvas; invalid when nothing is let through at all.
    virtual void Cull(Rect const& area, bool valid) = 0;
    // A mask above has come or gone: `RectMask::Above` tells which one counts now.
    virtual void RecalculateClipping() {}
};

class RectMask : public Component {
public:
    void Register(IClippable& clippable);
    void Unregister(IClippable& clippable);
    // The nearest one above an object that is in force, or none.
    static RectMask* Above(SceneObject const& object);

    // How far inside its rectangle the mask cuts, and how long the fading edges are, in canvas units.
    void SetPadding(Edges to) { padding = to; }
    void SetSoftness(Vector2 to) { softness = to; }
    Vector2 Softness() const { return softness; }

    // In world space.
    Rect Area() const;
    // Whether this mask and those above it let a point of an object be seen and tapped.
    static bool Shows(SceneObject const& object, Vector2 worldPoint);

    // Called by the drawing with what is left of the rectangle by the masks above.
    void CullRegistered(Rect const& worldArea, bool valid);

    void OnEnable() override { TellAllBelow(); }
    void OnDisable() override { TellAllBelow(); }

private:
    friend struct Describe<RectMask>;
    void TellAllBelow();

    Edges padding;
    Vector2 softness;
    std::vector<IClippable*> clippables;
};
