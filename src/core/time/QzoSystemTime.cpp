#include "core/time/QzoSystemTime.h"

#include "core/flow/EventManager.h"
#include "core/flow/keys/UtilitiesEventKeys.h"
#include "core/time/DeviceClock.h"
#include "core/time/LatestTime.h"
#include "core/time/TimeTools.h"
#include "engine/frame/RunState.h"
#include "engine/services/Device.h"
#include "engine/services/Preferences.h"

namespace SystemTime = Com::Tarv::Utilities::SystemTime;

namespace {

// The game's and the device's time when the game last paused.
constexpr std::string_view gameTimeKey = "last_game_time", deviceTimeKey = "last_device_time";

std::optional<DateTime> NotedTime(std::string_view key) {
    auto const ticks = ReadNumber<std::int64_t>(Preferences::GetText(key));
    if (!ticks || *ticks < 0 || *ticks > DateTime::MaxValue().Ticks()) return std::nullopt;
    return DateTime(*ticks, DateTimeKind::Utc);
}

// Until the server tells the time, the clock goes on as far as the device's has since: also where that one is always
// wrong, and where it was put right meanwhile. After any other jump somebody has turned it, or its battery was empty.
// Then no time has passed, so that nothing is over for good and nothing has begun in the future.
std::optional<TimeSpan> LeadSinceLastTime() {
    constexpr std::chrono::days longestAbsence{30};
    auto const game = NotedTime(gameTimeKey), device = NotedTime(deviceTimeKey);
    if (!game || !device) return std::nullopt;
    DateTime const now = DeviceClock::UtcNow();
    for (TimeSpan const passed : {now - *device, now - *game})
        if (passed >= TimeSpan{} && passed <= longestAbsence) return *game + passed - DeviceClock::Steady();
    return *game - DeviceClock::Steady();
}

struct ClockState {
    bool hasServerTime = false;
    // Of the game's clock over the steady one. On a new device there is none until the server has told the time.
    std::optional<TimeSpan> lead = LeadSinceLastTime();
    TimeSpan travelled{};
    TimeSpan travelledPermanently{};
    std::optional<DateTime> frozenAt;
};
ClockState& Clock() { return RunState<ClockState>(); }

DateTime TimeWithoutTravels() { return Clock().lead ? DeviceClock::Steady() + *Clock().lead : DeviceClock::UtcNow(); }

void NoteTime() {
    Preferences::SetText(gameTimeKey, NumberText(TimeWithoutTravels().Ticks()));
    Preferences::SetText(deviceTimeKey, NumberText(DeviceClock::UtcNow().Ticks()));
    LatestTime::Note(TimeWithoutTravels());
}

void Note(std::string_view key, TimeSpan span) { Preferences::SetText(key, SpanText(span)); }

constexpr std::string_view nextRunKey = "com_tarv_utilities_permanent_time_travel_next_load_delta";
}

DateTime SystemTime::Now() {
    if (Clock().frozenAt) return *Clock().frozenAt + DisplacedTime();
    return TimeWithoutTravels() + Clock().travelled + Clock().travelledPermanently;
}

DateTime SystemTime::LastMidnight() { return Now().Date(); }

DateTime SystemTime::Epoch() { return TimeTools::Epoch(); }

TimeSpan SystemTime::DisplacedTime() {
    return Clock().travelled + Clock().travelledPermanently + (TimeWithoutTravels() - DeviceClock::UtcNow());
}

bool SystemTime::HasServerTime() { return Clock().hasServerTime; }

bool SystemTime::IsOnline() { return Device::IsOnline(); }

TimeSpan SystemTime::SetServerTime(DateTime time) {
    DateTime const serverTime = time.ToUniversalTime();
    TimeSpan const jump = serverTime - Now();
    Clock().hasServerTime = true;
    Clock().lead = serverTime - DeviceClock::Steady();
    NoteTime();
    return jump;
}

bool SystemTime::RemoveServerTime() {
    NoteTime();
    return std::exchange(Clock().hasServerTime, false);
}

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
