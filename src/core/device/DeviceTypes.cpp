/*
 * Picks the layout for the current screen. A debug choice comes first, then the iPad Pro model
 * check, then the screen's shape. The debug choice lives in one file-wide variable and holds until
 * it is cleared.
 */
#include "core/device/DeviceTypes.h"

#include "engine/layout/Screen.h"
#include "engine/services/Device.h"

static std::optional<DeviceType> debugDeviceType;

DeviceType DeviceTypes::GetDeviceType() {
    if (debugDeviceType) return *debugDeviceType;
    if (DeviceIsIPadPro()) return IPAD_PRO;
    return ScreenIsExtraTall() ? VERY_TALL_GENERIC : DEFAULT;
}

bool DeviceTypes::DeviceIsIPadPro() {
    std::string const model = Device::Model();
    // Matches "iPad8,1" to "iPad8,8"; "iPad8,12" has eight characters and fails the length check.
    return model.size() == 7 && model.starts_with("iPad8,") && model[6] >= '1' && model[6] <= '8';
}

bool DeviceTypes::ScreenIsExtraTall() {
    Vector2 const size = Screen::Size();
    // 1080 by 2400 gives 0.45 and counts as extra tall; 1080 by 1920 gives 0.5625 and doesn't.
    return size.x / size.y < VERY_TALL_ASPECT_THRESHOLD;
}

void DeviceTypes::SetDebugDeviceType(DeviceType deviceType) {
    deviceType.IsDebug = true;
    debugDeviceType = deviceType;
}

void DeviceTypes::ClearDebugDeviceType() { debugDeviceType.reset(); }

std::optional<DeviceType> DeviceTypes::GetDebugDeviceType() { return debugDeviceType; }
