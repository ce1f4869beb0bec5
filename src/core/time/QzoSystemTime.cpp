#include "core/time/QzoSystemTime.h"

#include "core/flow/EventManager.h"
#include "core/flow/keys/UtilitiesEventKeys.h"
#include "core/time/DeviceClock.h"
#include "core/time/TimeTools.h"
#include "engine/frame/RunState.h"
#include "engine/services/Device.h"
#include "engine/services/Preferences.h"

namespace SystemTime = Com::Tarv::Utilities::SystemTime;

namespace {

struct ClockState {
    bool hasServerTime = false;
    TimeSpan aheadOfDevice{};
    TimeSpan travelled{};
    TimeSpan travelledPermanently{};
    std::optional<DateTime> frozenAt;
};
ClockState& Clock() { return RunState<ClockState>(); }

void Note(std::string_view key, TimeSpan span) { Preferences::SetText(key, SpanText(span)); }

constexpr std::string_view nextRunKey = "com_tarv_utilities_permanent_time_travel_next_load_delta";
}

DateTime SystemTime::Now() { return Clock().frozenAt.value_or(DeviceClock::UtcNow()) + DisplacedTime(); }

DateTime SystemTime::LastMidnight() { return Now().Date(); }

DateTime SystemTime::Epoch() { return TimeTools::Epoch(); }

TimeSpan SystemTime::DisplacedTime() {
    return Clock().travelled + Clock().travelledPermanently + Clock().aheadOfDevice;
}

bool SystemTime::HasServerTime() { return Clock().hasServerTime; }

bool SystemTime::IsOnline() { return Device::IsOnline(); }

TimeSpan SystemTime::SetServerTime(DateTime time) {
    DateTime const serverTime = time.ToUniversalTime();
    TimeSpan const jump = serverTime - Now();
    Clock().hasServerTime = true;
    Clock().aheadOfDevice = serverTime - DeviceClock::UtcNow();
    return jump;
}

bool SystemTime::RemoveServerTime() { return std::exchange(Clock().hasServerTime, false); }

DateTime SystemTime::ConvertMillisToDateTimeUtc(std::int64_t milliseconds) {
    return TimeTools::DateTimeUtcFromMillisecondsSinceEpoch(milliseconds);
}

DateTime SystemTime::ToDeviceTime(DateTime systemTime) {
    return (systemTime.WithKind(DateTimeKind::Utc) - DisplacedTime()).ToLocalTime();
}

void SystemTime::Travel(TimeSpan delta) { Clock().travelled += delta; }

void SystemTime::TravelPermanent(TimeSpan delta) {
    Clock().travelledPermanently += delta;
    WritePermanentTimeDisplacement();
}

void SystemTime::WritePermanentTimeDisplacement() {
    Note("com_tarv_utilities_permanent_time_travel_delta", Clock().travelledPermanently);
}

void SystemTime::TravelPermanentNextRun(TimeSpan delta) { Note(nextRunKey, delta); }

void SystemTime::Freeze() { Clock().frozenAt = DeviceClock::UtcNow(); }

void SystemTime::Return() {
    Clock().travelled = {};
    Clock().frozenAt.reset();
}

void SystemTime::ReturnPermanent() {
    Clock().travelledPermanently = {};
    WritePermanentTimeDisplacement();
}

void SystemTime::ResetPermanentNextRun() { Note(nextRunKey, {}); }

void QzoSystemTime::SetServerTime(DateTime time) {
    TimeSpan const jump = SystemTime::SetServerTime(time);
    EventManager::Trigger(UtilitiesEventKeys::ServerTimeStateChange, jump);
}

void QzoSystemTime::RemoveServerTime() {
    if (SystemTime::RemoveServerTime()) EventManager::Trigger(UtilitiesEventKeys::ServerTimeStateChange, TimeSpan{});
}
