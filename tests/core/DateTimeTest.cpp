/*
 * Checks a date counted in ticks of 100 nanoseconds from the start of year one: its calendar, its
 * shift between local and universal time, and its reading and writing by a form. The fixture sets
 * the zone before each test body, so local times have known offsets, one hour in January and two
 * in July.
 */
#include "core/time/DateTime.h"
#include "support/InTimeZone.h"

#include <gtest/gtest.h>

constexpr auto stored = "yyyy-MM-ddTHH:mm:ss.fffK";
constexpr auto tolerant = "yyyy-MM-ddTHH:mm:ss.FFFFFFFK";

// The device stands in a zone with summer time.
class DateTimeIn : public testing::Test {
    InTimeZone home{"Europe/Berlin"};
};

TEST_F(DateTimeIn, TicksCountFromYearOne) {
    EXPECT_EQ(DateTime().Ticks(), 0);
    EXPECT_EQ(DateTime::Utc(1970, 1, 1).Ticks(), 621355968000000000);
    EXPECT_EQ(DateTime::MaxValue().ToString(tolerant), "9999-12-31T23:59:59.9999999");
    EXPECT_EQ(DateTime(2023, 5, 1).Weekday(), DayOfWeek::Monday);
    // January 31 has no counterpart in February, so the day is cut back to the last one of that
    // month.
    EXPECT_EQ(DateTime(2024, 1, 31).AddMonths(1), DateTime(2024, 2, 29));
    EXPECT_EQ(DateTime(2024, 2, 29).AddMonths(-12), DateTime(2023, 2, 28));
}

TEST_F(DateTimeIn, RefusesWhatTheCalendarLacks) {
    EXPECT_THROW(DateTime(2023, 2, 29), OutOfRange);
    EXPECT_THROW(DateTime(0, 1, 1), OutOfRange);
    EXPECT_THROW(DateTime(2023, 1, 1, 24), OutOfRange);
    EXPECT_THROW(DateTime() - 1s, OutOfRange);
    // The sum must be refused, not wrap round to an early date.
    EXPECT_THROW(DateTime::MaxValue() + TimeSpan::max(), OutOfRange);
}

TEST_F(DateTimeIn, SummerTimeMovesTheLocalClock) {
    DateTime const winter(2023, 1, 15, 12, 0, 0, 0, DateTimeKind::Local);
    DateTime const summer(2023, 7, 15, 12, 0, 0, 0, DateTimeKind::Local);
    EXPECT_EQ(winter.ToUniversalTime().Hour(), 11);
    EXPECT_EQ(summer.ToUniversalTime().Hour(), 10);
    EXPECT_EQ(summer.ToString(stored), "2023-07-15T12:00:00.000+02:00");
    EXPECT_EQ(DateTime::Utc(2023, 7, 15, 23).ToLocalTime(), DateTime(2023, 7, 16, 1));
    // Taking the offset from the first tick would leave the range, so the result stays at tick 0.
    EXPECT_EQ(DateTime().ToUniversalTime().Ticks(), 0);
}

TEST_F(DateTimeIn, ReadsWhatItWrites) {
    struct {
        char const *text, *form, *again;
    } const cases[]{
        {"2023-05-01T12:34:56.789Z", stored, "2023-05-01T12:34:56.789Z"},
        {"2023-05-01T12:34:56.789+02:00", stored, "2023-05-01T10:34:56.789Z"},
        {"2023-05-01T12:34:56.789-05:30", stored, "2023-05-01T18:04:56.789Z"},
        {"2023-05-01T12:34:56.789", stored, "2023-05-01T12:34:56.789"},
        {"2023-05-01T12:34:56Z", tolerant, "2023-05-01T12:34:56Z"},
        {"2023-05-01T12:34:56.7891234Z", tolerant, "2023-05-01T12:34:56.7891234Z"},
        {"2023-05-01T12:34:56.5", tolerant, "2023-05-01T12:34:56.5"},
        {"05/01/2023 1:02:03 PM", "dd/MM/yyyy h:mm:ss tt", "05/01/2023 1:02:03 PM"},
        {"12/01/2023 12:02:03 AM", "dd/MM/yyyy h:mm:ss tt", "12/01/2023 12:02:03 AM"},
    };
    // A text with an offset comes back in UTC: 12:34 at -05:30 is written as 18:04Z. One without a
    // zone comes back without one.
    for (auto const& [text, form, again] : cases) EXPECT_EQ(DateTime::Parse(text, form).ToString(form), again);
}

TEST_F(DateTimeIn, RefusesOtherForms) {
    // The stored form wants exactly three digits of fraction. The text from year one is well
    // formed, but its offset puts it five hours before the first tick.
    for (char const* text :
         {"", "2023-05-01T12:34:56Z", "2023-05-01T12:34:56.78Z", "2023-05-01T12:34:56.7891Z", "2023-05-01T12:34:56789Z",
          "2023-02-30T12:34:56.789Z", "2023-05-01T12:34:56.789Zx", "2023-05-01T12:34:56.789+2:00",
          "0001-01-01T00:00:00.000+05:00", "-023-05-01T12:34:56.789Z"})
        EXPECT_THROW(DateTime::Parse(text, stored), Failure) << text;
    // The tolerant form lets the fraction go only together with its point.
    EXPECT_THROW(DateTime::Parse("2023-05-01T12:34:56.Z", tolerant), InvalidFormat);
}

TEST_F(DateTimeIn, TakesTheUsualIsoForms) {
    for (char const* text : {"2023-05-01", "2023-05-01T00:00", "2023-05-01 00:00:00", "2023-05-01T00:00:00.0000000Z",
                             "2023-05-01T02:00:00+02:00"}) {
        // A text without a zone is taken as UTC even though the device stands in Berlin, and 02:00
        // at +02:00 is the same midnight.
        EXPECT_EQ(DateTime::ParseIso(text), DateTime::Utc(2023, 5, 1)) << text;
        EXPECT_EQ(DateTime::ParseIso(text).Kind(), DateTimeKind::Utc);
    }
    EXPECT_THROW(DateTime::ParseIso("yesterday"), InvalidFormat);
}
