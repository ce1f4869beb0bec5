// Keeps content out of the bands at the top and the bottom that a notch or a system bar may cover.
#pragma once
#include "core/device/DeviceTypes.h"
#include "engine/objects/Component.h"

template <class T> struct Describe;

// In canvas units.
namespace SafeAreaHelper {
inline float GetTopMargin() { return DeviceTypes::GetDeviceType().SafeAreaTopMargin; }
inline float GetBottomMargin() { return DeviceTypes::GetDeviceType().SafeAreaBottomMargin; }
inline float GetCanvasScalerMatchWidthOrHeight() { return DeviceTypes::GetDeviceType().CanvasScalerMatchWidthOrHeight; }
}

// Holds a stretched rectangle inside the margins, also when the screen changes.
class SafeAreaUpdater : public Component {
public:
    void Awake() override { Update(); }
    void Update() override;

private:
    friend struct Describe<SafeAreaUpdater>;
    bool ignoreBottom = false;
};

// Makes a bar higher by the margins, once.
class SafeAreaPaddingAdder : public Component {
public:
    void Start() override;

private:
    friend struct Describe<SafeAreaPaddingAdder>;
    bool addTopPadding = false;
    bool addBottomPadding = false;
};

// Moves the lower edge up by the margin, or down, once.
class SafeAreaBottomSizeReducer : public Component {
public:
    void Start() override;

private:
    friend struct Describe<SafeAreaBottomSizeReducer>;
    bool increaseBottomSizeInsteadOfReducing = false;
};
