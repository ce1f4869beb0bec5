#include "engine/layout/CanvasScaler.h"

#include "engine/assets/Registered.h"
#include "engine/layout/Canvas.h"
#include "engine/objects/SceneObject.h"

template <> struct Describe<CanvasScaler> {
    static constexpr std::string_view name = "CanvasScaler";
    static constexpr FieldList fields{Field{"matchWidthOrHeight", &CanvasScaler::match}};
};
template struct Registered<CanvasScaler>;

void CanvasScaler::SetMatchWidthOrHeight(float to) {
    if (to == match) return;
    match = to;
    Apply();
}

// Between the two, the logarithms are mixed: twice as wide and half as high cancel out in the middle.
float CanvasScaler::PixelsPerUnit(Vector2 screen, float match) {
    float const byWidth = screen.x / reference.x;
    float const byHeight = screen.y / reference.y;
    if (match <= 0) return byWidth;
    if (match >= 1) return byHeight;
    return std::exp2(Lerp(std::log2(byWidth), std::log2(byHeight), match));
}

void CanvasScaler::Apply() {
    if (Canvas* const canvas = Owner().Get<Canvas>()) canvas->FitToScreen();
}
