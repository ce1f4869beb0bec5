#include "ui/layout/CanvasMatchScaleUpdater.h"

#include "core/device/DeviceTypes.h"
#include "engine/assets/Registered.h"
#include "engine/layout/CanvasScaler.h"

template <> struct Describe<CanvasMatchScaleUpdater> {
    static constexpr std::string_view name = "CanvasMatchScaleUpdater";
    static constexpr FieldList fields{Field{"canvasScaler", &CanvasMatchScaleUpdater::canvasScaler, Optional}};
};
template struct Registered<CanvasMatchScaleUpdater>;

void CanvasMatchScaleUpdater::Awake() {
    if (!canvasScaler) canvasScaler = Owner().GetOrAdd<CanvasScaler>();
    Update();
}

void CanvasMatchScaleUpdater::Update() {
    canvasScaler->SetMatchWidthOrHeight(DeviceTypes::GetDeviceType().CanvasScalerMatchWidthOrHeight);
}
