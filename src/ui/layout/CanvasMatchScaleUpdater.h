// Lets a canvas keep its width on very tall screens and its height on all others, as the device's profile says.
#pragma once
#include "engine/objects/Component.h"

template <class T> struct Describe;
class CanvasScaler;

class CanvasMatchScaleUpdater : public Component {
public:
    void Awake() override;
    void Update() override;

private:
    friend struct Describe<CanvasMatchScaleUpdater>;
    Ref<CanvasScaler> canvasScaler;
};
