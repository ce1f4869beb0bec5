// All that the game may say while it is out of sight, in the order in which it is asked. The system knows a notice by
// its id, so ids are never reused.
#pragma once

namespace LocalNotifications {

inline constexpr int BASE_NOTIFICATION_ID = 600000;

void Initialize();
// Only a signed-in player who wants them gets notices, and only while the game knows what time it is.
bool CanScheduleNotifications();

}
