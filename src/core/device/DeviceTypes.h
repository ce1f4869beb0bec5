// How a screen of this shape is laid out: what stays free above and below, and whether the canvas keeps its width or
// its height.
#pragma once
#include <optional>

struct DeviceType {
    float SafeAreaTopMargin = 0;
    float SafeAreaBottomMargin = 0;
    float CanvasScalerMatchWidthOrHeight = 0; // 0 keeps the width, 1 the height
    bool IsDebug = false;

    bool operator==(DeviceType const&) const = default;
};

namespace DeviceTypes {

inline constexpr DeviceType IPAD_PRO{0, 20, 1};
inline constexpr DeviceType VERY_TALL_GENERIC{54, 30, 0};
inline constexpr DeviceType DEFAULT{0, 0, 1};
inline constexpr float VERY_TALL_ASPECT_THRESHOLD = 0.5294118f;

// Worked out anew each time, since screens can be turned.
DeviceType GetDeviceType();
bool DeviceIsIPadPro();
bool ScreenIsExtraTall();

// The debug console's own choice wins.
void SetDebugDeviceType(DeviceType deviceType);
void ClearDebugDeviceType();
std::optional<DeviceType> GetDebugDeviceType();
}
