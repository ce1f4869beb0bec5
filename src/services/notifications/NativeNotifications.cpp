#include "services/notifications/NativeNotifications.h"

#include "core/time/DeviceClock.h"
#include "engine/services/Device.h"
#include "engine/services/SystemNotice.h"

void NativeNotifications::Schedule(Notice notice) {
    auto const place = std::ranges::upper_bound(scheduled, notice.Time, {}, &Notice::Time);
    scheduled.insert(place, std::move(notice));
}

bool NativeNotifications::Cancel(int id) {
    return std::erase_if(scheduled, [id](Notice const& notice) { return notice.Id == id; }) > 0;
}

void NativeNotifications::CancelAll(int baseId, int count) {
    std::erase_if(scheduled, [=](Notice const& notice) { return notice.Id >= baseId && notice.Id < baseId + count; });
}

void NativeNotifications::Update() {
    while (!scheduled.empty() && scheduled.front().Time <= DeviceClock::UtcNow()) {
        std::string const message = scheduled.front().Message;
        scheduled.erase(scheduled.begin());
        SystemNotice::Show(Device::ProductName, message);
    }
}
