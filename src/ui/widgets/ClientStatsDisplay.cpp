/*
 * Counts frames and, once half a second has passed since the last figures, writes the average
 * rate, the memory in use and the running scene's name.
 */
#include "ui/widgets/ClientStatsDisplay.h"

#include "core/texts/Format.h"
#include "engine/frame/Time.h"
#include "engine/objects/Scene.h"
#include "engine/services/Device.h"
#include "ui/ScreenKit.h"

template <> struct Describe<ClientStatsDisplay> {
    static constexpr std::string_view name = "ClientStatsDisplay";
    static constexpr FieldList fields{Member<&ClientStatsDisplay::figures>};
};
template struct Registered<ClientStatsDisplay>;

void ClientStatsDisplay::Update() {
    ++frames;
    double const seconds = Time::RealNow() - since;
    // Also keeps the divisor below at 0.5 or more: 30 frames in 0.5 seconds give 60.
    if (seconds < 0.5) return;
    figures->SetText(Format("{0} fps · {1} MB · {2}",
                            {RoundToInt(frames / seconds), ::Device::UsedMemoryMegabytes(), Scenes::Running().Name()}));
    frames = 0;
    since = Time::RealNow();
}
