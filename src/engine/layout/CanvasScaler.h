// How a canvas follows the window: 0 keeps its width of 640 units, 1 its height of 1136 units; between them a bit of
// both. Without a scaler the height is kept.
#pragma once
#include "engine/objects/Component.h"
#include "engine/values/Geometry.h"

template <class T> struct Describe;

class CanvasScaler : public Component {
public:
    static constexpr Vector2 reference{640, 1136};

    float MatchWidthOrHeight() const { return match; }
    // May be set each frame.
    void SetMatchWidthOrHeight(float to);

    // Pixels a unit on a screen of that size.
    static float PixelsPerUnit(Vector2 screen, float match);

    void OnEnable() override { Apply(); }
    void OnDisable() override { Apply(); }
    void FieldsChanged() override { Apply(); }

private:
    friend struct Describe<CanvasScaler>;
    void Apply();

    float match = 1;
};
