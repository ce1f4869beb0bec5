/*
 * Shows or hides the badge by the VIP state, which is read once at the start and afterwards comes
 * with the status event.
 */
#include "shop/vip/screens/VipStatusBadge.h"

#include "core/flow/keys/ShopKeys.h"
#include "core/time/TimeTools.h"
#include "shop/vip/VIPHelper.h"
#include "ui/ScreenKit.h"
#include "ui/progress/SimpleClock.h"

template <> struct Describe<View::VipStatusBadge> {
    static constexpr std::string_view name = "VipStatusBadge";
    static constexpr FieldList fields{
        Member<&View::VipStatusBadge::content>,
        Member<&View::VipStatusBadge::timeRemainingClock, Optional>,
    };
};
template struct Registered<View::VipStatusBadge>;

void View::VipStatusBadge::Start() {
    Listen(EventKeys::OnVipStatusChanged, [this](bool active) { UpdateDisplay(active); });
    UpdateDisplay(VIPHelper::CheckIfVipIsActiveAndUpdateExpiryTracking());
}

void View::VipStatusBadge::UpdateDisplay(bool active) {
    content->SetActive(active);
    // The clock is optional, and without it, or without an end time, only the content is switched.
    auto const end = active && timeRemainingClock ? VIPHelper::GetVipEndTime() : std::nullopt;
    if (!end) return;
    // The lambda keeps its own copy of the end time and works out the remainder at each call.
    timeRemainingClock->Initialize([end] { return TimeTools::TimeUntil(*end); });
    timeRemainingClock->StartTicking();
}
