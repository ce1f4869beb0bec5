// What travels on the bus for the prize wheels.
#pragma once
#include "core/Callback.h"
#include "core/flow/EventKey.h"

struct HighlightedSpinnerInfoModalData {
    int HoursPerFreeSpin = 0;
    Callback OnInfo; // more about it, on the web
};

namespace EventKeys {
inline constexpr EventKey<HighlightedSpinnerInfoModalData> ShowHighlightedSpinnerInfoModal{
    "ShowHighlightedSpinnerInfoModal"};
}
