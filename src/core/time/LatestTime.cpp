/*
 * Keeps the latest time in the preferences, as a count of ticks that only ever grows through
 * `Note`.
 */
#include "core/time/LatestTime.h"

#include "core/time/QzoSystemTime.h"
#include "engine/services/Preferences.h"

static constexpr std::string_view latestTimeKey = "latest_game_time";

static DateTime Noted() {
    auto const ticks = ReadNumber<std::int64_t>(Preferences::GetText(latestTimeKey));
    // A missing or impossible number counts as year 1, so the next real time replaces it.
    bool const sound = ticks && *ticks >= 0 && *ticks <= DateTime::MaxValue().Ticks();
    return DateTime(sound ? *ticks : 0, DateTimeKind::Utc);
}

DateTime LatestTime::Get() { return std::max(Noted(), QzoSystemTime::Now()); }

void LatestTime::Note(DateTime now) {
    if (now > Noted()) Preferences::SetText(latestTimeKey, NumberText(now.Ticks()));
}
