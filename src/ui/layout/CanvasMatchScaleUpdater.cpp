#include "ui/layout/CanvasMatchScaleUpdater.h"

#include "core/device/DeviceTypes.h"
#include "engine/assets/Registered.h"
#include "engine/layout/CanvasScaler.h"
#include "engine/layout/Screen.h"

template <> struct Describe<CanvasMatchScaleUpdater> {
    static constexpr std::string_view name = "CanvasMatchScaleUpdater";
    static constexpr FieldList fields{Member<&CanvasMatchScaleUpdater::canvasScaler, Optional>};
};
template struct Registered<CanvasMatchScaleUpdater>;

static constexpr float narrowestPhone = 0.56f; // 9:16, less what rounding takes

void CanvasMatchScaleUpdater::Awake() {
    if (!canvasScaler) canvasScaler = Owner().GetOrAdd<CanvasScaler>();
    Update();
}

void CanvasMatchScaleUpdater::Update() {
    // A window can be narrower than a phone without being a very tall one, and must not lose its sides.
    bool const narrow = Screen::Size().x / Screen::Size().y < narrowestPhone;
    canvasScaler->SetMatchWidthOrHeight(narrow ? 0 : DeviceTypes::GetDeviceType().CanvasScalerMatchWidthOrHeight);
}
