// What travels on the bus for the prize wheels.
#pragma once
#include "core/Callback.h"
#include "core/flow/EventKey.h"
#include "events/spinners/records/HighlightedSpinner.h"

struct HighlightedSpinnerInfoModalData {
    int HoursPerFreeSpin = 0;
    Callback OnInfo;                             // more about it, on the web
    HighlightedSpinnerRewardsStore::Row Rewards; // of the wheel whose chances it shows
};

namespace EventKeys {
inline constexpr EventKey<HighlightedSpinnerInfoModalData> ShowHighlightedSpinnerInfoModal{
    "ShowHighlightedSpinnerInfoModal"};
}
