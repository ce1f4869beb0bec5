// Keyframes move fields of components, not properties of materials. These two carry the fields over to the material of
// a picture that draws rays of light.
#pragma once
#include "engine/graphics/Image.h"

// A slot is in use when it has the name of a property.
class UIGodRays_AnimationLink : public Component {
public:
    void Awake() override;
    // An animation starts from the values of the template.
    void OnEnable() override;
    void Update() override;

private:
    friend struct Describe<UIGodRays_AnimationLink>;
    struct ColorSlot;
    struct FloatSlot;
    std::array<ColorSlot, 2> ColorSlots();
    std::array<FloatSlot, 9> FloatSlots();

    std::string color1Name, color2Name;
    Color color1Value, color2Value;
    std::string float1Name, float2Name, float3Name, float4Name, float5Name, float6Name, float7Name, float8Name,
        float9Name;
    float float1Value{}, float2Value{}, float3Value{}, float4Value{}, float5Value{}, float6Value{}, float7Value{},
        float8Value{}, float9Value{};

    std::array<Color, 2> defaultColors;
    std::array<float, 9> defaultFloats{};
    std::shared_ptr<Material> material;
};

// Lets the rays show only between two angles.
class UIGodRaysArcClipped_AnimationLink : public Component {
public:
    void Update() override;

private:
    friend struct Describe<UIGodRaysArcClipped_AnimationLink>;

    Ref<Image> image;
    Vector2 boundaryDegrees;
    Vector2 currentBoundaryDegrees;
};
