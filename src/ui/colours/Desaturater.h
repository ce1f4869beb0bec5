// Fades the graphics that it is given between their own colours (0) and greys (1).
#pragma once
#include "core/Callback.h"
#include "engine/graphics/ShadowEffect.h"
#include "ui/graphics/FlexibleImageLite.h"
#include "ui/graphics/GradientImage.h"

class Desaturater : public Component {
public:
    void SetLerp(float to);
    void TweenTo(float target, float duration, Callback onComplete = {});
    // Takes the colours of now as the graphics' own.
    void SetStartColors();

    void Start() override;

private:
    friend struct Describe<Desaturater>;
    void UpdateColors();

    std::vector<Ref<Graphic>> singleColorGraphics;
    std::vector<Ref<Image>> spriteImages;
    std::vector<Ref<GradientImage>> gradientImages;
    std::vector<Ref<FlexibleImageLite>> flexibleImages;
    std::vector<Ref<ShadowEffect>> uiEffects;
    float lerp = 0;

    bool initialized = false;
    std::vector<std::function<void(float)>> faders; // one for each graphic, with its start colours
    std::shared_ptr<Material> desaturatedMaterial;
};
