// Sends a band of light across the picture beside it, again and again.
#pragma once
#include "engine/graphics/Image.h"

class ScrollingShine : public Component {
public:
    void Start() override;

private:
    friend struct Describe<ScrollingShine>;

    float phaseInSeconds = 4;
    bool randomTimeOffset = true; // so that neighbours don't shine in step
    float timeOffset = 0;
    float speedInPixelsPerSec = 800;
    float shineWidthInPixels = 100;
    float xSkewPerY = -1;
    float intensity = 0.16f;
};
