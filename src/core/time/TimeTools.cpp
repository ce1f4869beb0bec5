/*
 * Helps with dates and spans: counts since 1970, stored texts, rounding, and steps to a weekday,
 * an hour or the edge of a day or month. What depends on the present asks `QzoSystemTime`, not the
 * device. The rest works on its arguments, though local dates are converted with the device's zone
 * when counted since 1970.
 */
#include "core/time/TimeTools.h"

#include "core/texts/Language.h"
#include "core/time/QzoSystemTime.h"

using namespace std::chrono;

namespace {

DateTime SinceEpoch(std::int64_t count, std::int64_t ticksEach) {
    std::int64_t ticks = 0;
    // The product is checked here, since a wrapped one could pass for a valid date. The sum is
    // checked by `DateTime`.
    if (__builtin_mul_overflow(count, ticksEach, &ticks))
        throw OutOfRange("The date lies outside the years 1 to 9999.");
    return TimeTools::Epoch() + TimeSpan(ticks);
}

template <class Unit> std::int64_t UnitsSinceEpoch(DateTime date) {
    // `floor` rounds down before 1970 as well: half a second earlier is -1 and not 0.
    return floor<Unit>(date.ToUniversalTime() - TimeTools::Epoch()).count();
}

// From 1 to 7, never 0: Friday to Monday is 1 - 5 + 7 = 3, and a day to itself is a whole week.
int DaysTo(DayOfWeek from, DayOfWeek to) {
    int const days = static_cast<int>(to) - static_cast<int>(from);
    return days > 0 ? days : days + 7;
}

void RequireInterval(TimeSpan interval) {
    if (interval == TimeSpan{}) throw DivisionByZero("An interval without length can't be rounded to.");
}
}

DateTime TimeTools::Epoch() { return DateTime::Utc(1970, 1, 1); }

std::string TimeTools::StringFromDate(DateTime datetime, bool assumeUniversal) {
    return (assumeUniversal ? datetime.WithKind(DateTimeKind::Utc) : datetime).ToString(DATETIME_FORMAT);
}

DateTime TimeTools::UTCDateFromString(std::string_view text) {
    // Empty text stands for "never", the first tick of year 1.
    return text.empty() ? DateTime(0, DateTimeKind::Utc) : DateTime::Parse(text, DATETIME_FORMAT);
}

DateTime TimeTools::DateTimeUtcFromSecondsSinceEpoch(std::int64_t count) { return SinceEpoch(count, 10'000'000); }

DateTime TimeTools::DateTimeUtcFromMillisecondsSinceEpoch(std::int64_t count) { return SinceEpoch(count, 10'000); }

TimeSpan TimeTools::TimeUntil(DateTime time) { return time - QzoSystemTime::Now(); }

bool TimeTools::IsInPast(DateTime time) { return time < QzoSystemTime::Now(); }

std::string TimeTools::GetMonthName(DateTime date) { return Language::Translate("month." + NumberText(date.Month())); }

std::int64_t DateTimeExtensions::SecondsSinceEpoch(DateTime date) { return UnitsSinceEpoch<seconds>(date); }

std::int64_t DateTimeExtensions::MillisecondsSinceEpoch(DateTime date) { return UnitsSinceEpoch<milliseconds>(date); }

DateTime DateTimeExtensions::Floor(DateTime date, TimeSpan interval) {
    RequireInterval(interval);
    // Steps are counted from the start of year 1, so 15 minutes fall on quarters of the clock:
    // 10:37 loses 7 minutes and becomes 10:30.
    return date - TimeSpan(date.Ticks()) % interval;
}

DateTime DateTimeExtensions::Ceil(DateTime date, TimeSpan interval) {
    RequireInterval(interval);
    double const intervals = std::ceil(static_cast<double>(date.Ticks()) / static_cast<double>(interval.count()));
    return DateTime(ToInteger<std::int64_t>(intervals) * interval.count(), date.Kind());
}

DateTime DateTimeExtensions::IncrementInDaysUntilNext(DateTime date, DayOfWeek day) {
    return date + days(DaysTo(date.Weekday(), day));
}

DateTime DateTimeExtensions::DecrementInDaysUntilNext(DateTime date, DayOfWeek day) {
    // The arguments are swapped to count backwards: from a Monday to the Friday before are 3 days.
    return date - days(DaysTo(day, date.Weekday()));
}

// Minutes and seconds stay. At 09:20, hour 8 gives 08:20 of the next day, and hour 9 gives 09:20
// of the next day, as the current hour counts as over.
DateTime DateTimeExtensions::IncrementInHoursUntilNext(DateTime date, int hourOfDay) {
    DateTime const from = date.Hour() >= hourOfDay ? date + days(1) : date;
    return from + hours(hourOfDay - date.Hour());
}

DateTime DateTimeExtensions::TruncateMilliseconds(DateTime date) {
    return Floor(date, 1s).WithKind(DateTimeKind::Unspecified);
}

// The result has no kind, whatever `date` had; the same goes for the ends of month and day below.
DateTime DateTimeExtensions::StartOfMonth(DateTime date) { return {date.Year(), date.Month(), 1}; }

DateTime DateTimeExtensions::EndOfMonth(DateTime date) {
    return {date.Year(), date.Month(), DaysInMonth(date.Year(), date.Month()), 23, 59, 59};
}

DateTime DateTimeExtensions::EndOfDay(DateTime date) { return {date.Year(), date.Month(), date.Day(), 23, 59, 59}; }

// Adding a second carries over into the next month or year by itself. After the last day of 9999
// it raises OutOfRange.
DateTime DateTimeExtensions::StartOfNextDay(DateTime date) { return EndOfDay(date) + 1s; }

TimeSpan TimeSpanExtensions::Round(TimeSpan span, TimeSpan rounding) {
    RequireInterval(rounding);
    auto const unit = static_cast<double>(rounding.count());
    // Halves go to the even multiple: rounded to 10 minutes, 25 become 20 and 35 become 40.
    return TimeSpan(ToInteger<std::int64_t>(RoundHalfToEven(static_cast<double>(span.count()) / unit) * unit));
}

TimeSpan TimeSpanExtensions::Floor(TimeSpan span, TimeSpan rounding) {
    RequireInterval(rounding);
    // Shortens towards zero, also for negative spans: -7 minutes in steps of 5 become -5.
    return span - span % rounding;
}

bool TimeSpanExtensions::IsApproximately(TimeSpan source, TimeSpan target, TimeSpan errorMargin) {
    return abs(source - target) <= errorMargin;
}
