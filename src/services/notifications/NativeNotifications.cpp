/*
 * Keeps the pending notices sorted by time and shows them as they fall due. Schedule maintains the
 * order, and Update relies on it by looking only at the front of the list.
 */
#include "services/notifications/NativeNotifications.h"

#include "core/time/DeviceClock.h"
#include "engine/services/Device.h"
#include "engine/services/SystemNotice.h"

void NativeNotifications::Schedule(Notice notice) {
    // Finds the place behind notices of the same time, so those keep the order in which they were
    // scheduled.
    auto const place = std::ranges::upper_bound(scheduled, notice.Time, {}, &Notice::Time);
    scheduled.insert(place, std::move(notice));
}

bool NativeNotifications::Cancel(int id) {
    return std::erase_if(scheduled, [id](Notice const& notice) { return notice.Id == id; }) > 0;
}

void NativeNotifications::CancelAll(int baseId, int count) {
    std::erase_if(scheduled, [=](Notice const& notice) { return notice.Id >= baseId && notice.Id < baseId + count; });
}

// Of those that fell due while the computer slept, only the newest is still news.
void NativeNotifications::Update() {
    constexpr auto late = 1min;
    DateTime const now = DeviceClock::UtcNow();
    auto const isDue = [&] { return !scheduled.empty() && scheduled.front().Time <= now; };
    while (isDue()) {
        Notice const notice = scheduled.front();
        scheduled.erase(scheduled.begin());
        // The notice is already off the list, so isDue asks about the next one. With notices due 3
        // hours, 2 hours and 10 seconds ago, only the last is shown; with just the first two, the
        // one from 2 hours ago is.
        if (now - notice.Time < late || !isDue()) SystemNotice::Show(Device::ProductName, notice.Message);
    }
}
