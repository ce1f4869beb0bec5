// Trials that only some players take part in. Each is a setting, which the server may give another value for each group
// of players: `ABTests::IsActive("vip")` reads the setting "ab_test.vip".
#pragma once
#include <string>
#include <string_view>
#include <vector>

namespace ABTests {
bool IsActive(std::string_view testName);
bool IsInactive(std::string_view testName);

// For debug commands: holds until the settings load again.
void SetActive(std::string_view testName, bool active);
std::vector<std::string> AllTestNames();
}

// Trials with more than two forms.
namespace ABTestsNonBoolean {
inline constexpr std::string_view DAILY_CALENDAR = "daily_calendar";
enum DailyCalendar { DAILY_CALENDAR_STATE_OFF, DAILY_CALENDAR_STATE_CHEAP, DAILY_CALENDAR_STATE_GENEROUS };

inline constexpr std::string_view HOST_PORTRAIT = "host_portrait";
enum HostPortrait {
    HOST_PORTRAIT_STATE_USE_EXPERT,
    HOST_PORTRAIT_STATE_USE_ORWEN_PAINT,
    HOST_PORTRAIT_STATE_USE_ORWEN_STYLE,
    HOST_PORTRAIT_STATE_USE_ORWEN_REAL
};

int GetState(std::string_view testName);
bool IsState(std::string_view testName, int state);
void SetState(std::string_view testName, int state);
}
