// A moment in the calendar: ticks of 100 nanoseconds since the start of year 1, and what its clock reading means.
// Moments are compared by their ticks alone, so bring both to the same kind first.
#pragma once
#include "core/time/TimeSpan.h"

#include <compare>

enum class DateTimeKind { Unspecified = 0, Utc = 1, Local = 2 };
enum class DayOfWeek { Sunday, Monday, Tuesday, Wednesday, Thursday, Friday, Saturday };

class DateTime {
public:
    // Year 1: what stands for "never" in player records.
    constexpr DateTime() = default;
    // Raises OutOfRange outside the years 1 to 9999.
    explicit DateTime(std::int64_t ticks, DateTimeKind kind = DateTimeKind::Unspecified);
    DateTime(int year, int month, int day, int hour = 0, int minute = 0, int second = 0, int millisecond = 0,
             DateTimeKind kind = DateTimeKind::Unspecified);
    static DateTime Utc(int year, int month, int day, int hour = 0, int minute = 0, int second = 0,
                        int millisecond = 0) {
        return {year, month, day, hour, minute, second, millisecond, DateTimeKind::Utc};
    }
    static DateTime MaxValue();

    std::int64_t Ticks() const { return ticks; }
    DateTimeKind Kind() const { return kind; }
    DateTime WithKind(DateTimeKind newKind) const;

    int Year() const;
    int Month() const;
    int Day() const;
    int Hour() const;
    int Minute() const;
    int Second() const;
    DayOfWeek Weekday() const;
    TimeSpan TimeOfDay() const;
    // Midnight of the same day.
    DateTime Date() const;

    // Anything that isn't UTC counts as the device's local time, and the other way round.
    DateTime ToUniversalTime() const;
    DateTime ToLocalTime() const;

    // A day that the new month lacks becomes its last one.
    DateTime AddMonths(int months) const;

    // Forms such as "yyyy-MM-ddTHH:mm:ss.fffK"; K is the zone.
    std::string ToString(std::string_view form) const;
    // Only a text in exactly this form is read, else InvalidFormat. One that names a zone gives UTC.
    static DateTime Parse(std::string_view text, std::string_view form);
    // Reads the usual forms of ISO 8601, from a bare date to seven digits of a second; without a zone they are UTC.
    static DateTime ParseIso(std::string_view text);

    DateTime operator+(TimeSpan span) const;
    DateTime operator-(TimeSpan span) const;
    DateTime& operator+=(TimeSpan span) { return *this = *this + span; }
    DateTime& operator-=(TimeSpan span) { return *this = *this - span; }
    friend TimeSpan operator-(DateTime later, DateTime earlier) { return TimeSpan(later.ticks - earlier.ticks); }
    friend bool operator==(DateTime one, DateTime two) { return one.ticks == two.ticks; }
    friend std::strong_ordering operator<=>(DateTime one, DateTime two) { return one.ticks <=> two.ticks; }

private:
    std::int64_t ticks = 0;
    DateTimeKind kind = DateTimeKind::Unspecified;
};

int DaysInMonth(int year, int month);
