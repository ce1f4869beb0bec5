// What the timed features ask of a date: its text in player records, the next Monday, the end of the month.
#pragma once
#include "core/time/DateTime.h"

namespace TimeTools {

// The form in which dates stand in player records and settings.
inline constexpr std::string_view DATETIME_FORMAT = "yyyy-MM-ddTHH:mm:ss.fffK";

DateTime Epoch();

// The clock reading counts as UTC unless told otherwise.
std::string StringFromDate(DateTime datetime, bool assumeUniversal = true);
// An empty text is the start of year 1; any other text must have exactly the stored form.
DateTime UTCDateFromString(std::string_view text);

// A count that leads out of the calendar raises OutOfRange.
DateTime DateTimeUtcFromSecondsSinceEpoch(std::int64_t seconds);
DateTime DateTimeUtcFromMillisecondsSinceEpoch(std::int64_t milliseconds);
inline DateTime NewUtcDate(int year, int month, int day, int hour = 0, int minute = 0, int second = 0) {
    return DateTime::Utc(year, month, day, hour, minute, second);
}

// By the game's clock; negative when the time has passed.
TimeSpan TimeUntil(DateTime time);
bool IsInPast(DateTime time);

// In the player's language.
std::string GetMonthName(DateTime date);
}

namespace DateTimeExtensions {

// Rounded down, also before 1970.
std::int64_t SecondsSinceEpoch(DateTime date);
std::int64_t MillisecondsSinceEpoch(DateTime date);

// To a whole number of intervals since year 1.
DateTime Floor(DateTime date, TimeSpan interval);
DateTime Ceil(DateTime date, TimeSpan interval);

// A full week when it is that day already.
DateTime IncrementInDaysUntilNext(DateTime date, DayOfWeek day);
DateTime DecrementInDaysUntilNext(DateTime date, DayOfWeek day);
// Minutes and seconds stay; the next day when that hour has begun.
DateTime IncrementInHoursUntilNext(DateTime date, int hourOfDay);

// These lose the kind.
DateTime TruncateMilliseconds(DateTime date);
DateTime StartOfMonth(DateTime date);
DateTime EndOfMonth(DateTime date);
DateTime EndOfDay(DateTime date);
DateTime StartOfNextDay(DateTime date);

inline DateTime SetKind(DateTime date, DateTimeKind kind) { return date.WithKind(kind); }
}

namespace TimeSpanExtensions {

TimeSpan Round(TimeSpan span, TimeSpan rounding);
// Toward zero.
TimeSpan Floor(TimeSpan span, TimeSpan rounding);
bool IsApproximately(TimeSpan source, TimeSpan target, TimeSpan errorMargin = 1s);
}

namespace Com::Tarv::Extensions::DateTimeExtensions {

using ::DateTimeExtensions::MillisecondsSinceEpoch;
using ::DateTimeExtensions::SecondsSinceEpoch;
using ::DateTimeExtensions::SetKind;
using ::TimeTools::Epoch;

inline DateTime RecentEpoch() { return DateTime::Utc(2018, 1, 1); }
inline DateTime DateFromString(std::string_view text, std::string_view format = "yyyy-MM-ddTHH:mm:ss.FFFFFFFK") {
    return DateTime::Parse(text, format);
}
}
