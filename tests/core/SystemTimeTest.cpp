/*
 * Checks the game's clock, which follows server time and developer time travel on top of the
 * device's clock, and the date helpers beside it. TestClock replaces the device's clock, so hours
 * and years pass in single calls. The clock's offsets are global, and some are stored in the
 * preferences, so tests undo them or work in a temporary data folder. The date tests at the end
 * are plain value checks.
 */
#include "core/flow/EventListeningBehaviour.h"
#include "core/flow/keys/UtilitiesEventKeys.h"
#include "core/time/QzoSystemTime.h"
#include "core/time/TimeTools.h"
#include "engine/frame/RunState.h"
#include "engine/services/DataFolder.h"
#include "engine/services/Preferences.h"
#include "support/Support.h"
#include "support/TestClock.h"

#include <gtest/gtest.h>

static DateTime const noon = DateTime::Utc(2023, 5, 1, 12);

// Starts each test at noon on the fake device clock and records the jump reported with each change
// of the server time.
class GameClock : public testing::Test {
protected:
    TestClock device{noon};
    HiddenListener listener{"ClockListener"};
    std::vector<TimeSpan> jumps;

    GameClock() {
        listener->Listen(UtilitiesEventKeys::ServerTimeStateChange, [&](TimeSpan jump) { jumps.push_back(jump); });
    }
    // The listener goes first, so the tidying is not recorded. Removing the server time keeps its
    // offset in force, so it is first set to the device's time, which makes that offset zero.
    ~GameClock() override {
        listener.Destroy();
        QzoSystemTime::Return();
        QzoSystemTime::ReturnPermanent();
        Com::Tarv::Utilities::SystemTime::SetServerTime(device.Now());
        Com::Tarv::Utilities::SystemTime::RemoveServerTime();
    }
};

TEST_F(GameClock, FollowsTheServerEvenWhenThePlayerTurnsTheDevicesClock) {
    // No server time was set, so removing it changes nothing and must not be announced.
    QzoSystemTime::RemoveServerTime();
    EXPECT_TRUE(jumps.empty());

    QzoSystemTime::SetServerTime(noon + 5min);
    device.Advance(1h);
    EXPECT_EQ(QzoSystemTime::Now(), noon + 65min);

    // The offset of 5 min outlives the connection, so the clock does not jump when the server time
    // goes.
    QzoSystemTime::RemoveServerTime();
    EXPECT_FALSE(QzoSystemTime::HasServerTime());
    EXPECT_EQ(QzoSystemTime::Now(), noon + 65min);

    device.Advance(-24h); // Turned back while the game slept.
    QzoSystemTime::SetServerTime(noon + 70min);
    EXPECT_EQ(QzoSystemTime::Now(), noon + 70min);
    // The first setting moved the clock by 5 min and the removal by nothing. After turning back,
    // the device shows noon - 23h and the game noon - 22h 55min, so going to noon + 70min is a
    // jump of 24h 5min.
    EXPECT_EQ(jumps, (std::vector<TimeSpan>{5min, 0min, 24h + 5min}));
    EXPECT_EQ(QzoSystemTime::ToDeviceTime(QzoSystemTime::Now()).ToUniversalTime(), device.Now());
}

TEST_F(GameClock, DevelopersTravelInTime) {
    QzoSystemTime::Freeze();
    device.Advance(1h);
    // The hour that passed while frozen does not count, so this lands at noon + 24h and not 25h.
    // Return undoes both the freeze and the journey, and the hour shows up again.
    QzoSystemTime::Travel(24h);
    EXPECT_EQ(QzoSystemTime::Now(), noon + 24h);
    EXPECT_EQ(QzoSystemTime::LastMidnight(), DateTime::Utc(2023, 5, 2));
    QzoSystemTime::Return();
    EXPECT_EQ(QzoSystemTime::Now(), noon + 1h);

    TempFolder folder;
    // The permanent offset is written to the preferences, so they are pointed at a temporary
    // folder first.
    DataFolder::Set(folder.Path());
    Preferences::Reload();
    // 26 hours are written as one day and two hours, with seven digits for the fraction. From noon
    // + 1h this leads to about noon - 25h, more than a day before noon.
    QzoSystemTime::TravelPermanent(-(26h + 3min + 4500ms));
    EXPECT_EQ(Preferences::GetText("com_tarv_utilities_permanent_time_travel_delta"), "-1.02:03:04.5000000");
    EXPECT_TRUE(TimeTools::TimeUntil(noon) > 24h);
}

TEST(GameClockAtStart, GoesOnWhereTheGameWasLeftWhateverBecameOfTheDevicesClock) {
    TempFolder folder;
    DataFolder::Set(folder.Path());
    Preferences::Reload();
    constexpr TimeSpan year = 366 * 24h;
    struct {
        // How far the device is ahead of the server, how its clock moves while the game is closed,
        // and how much time the game should then see. Three hours are believed, even when a device
        // a year ahead is set right meanwhile; a leap of a year either way counts as no time at
        // all.
        TimeSpan DeviceAhead, DeviceMoves, GamePasses;
    } constexpr breaks[]{
        {0h, 3h, 3h}, {year, 3h, 3h}, {year, 3h - year, 3h}, {0h, year, 0h}, {0h, -year, 0h},
    };
    for (auto const& [ahead, moves, passes] : breaks) {
        RunStates::DropAll();
        TestClock device(noon + ahead);
        QzoSystemTime::SetServerTime(noon);
        QzoSystemTime::RemoveServerTime();
        // Dropping the states stands for a restart: what was in memory is gone, and only the
        // stored preferences can carry the time over.
        RunStates::DropAll();
        device.Advance(moves);
        EXPECT_EQ(QzoSystemTime::Now(), noon + passes) << ahead / 24h << " " << moves / 24h;
    }
    RunStates::DropAll();
}

TEST(TimeTools, StoresDatesInOneForm) {
    DateTime const unspecified(2023, 5, 1, 12, 34, 56, 789);
    // A date of unspecified kind is taken as UTC: it gets the "Z" without being shifted.
    EXPECT_EQ(TimeTools::StringFromDate(unspecified), "2023-05-01T12:34:56.789Z");
    EXPECT_EQ(TimeTools::StringFromDate(unspecified, false), "2023-05-01T12:34:56.789");
    EXPECT_EQ(TimeTools::UTCDateFromString("2023-05-01T12:34:56.789+02:00").Hour(), 10);
    EXPECT_EQ(TimeTools::UTCDateFromString("").Kind(), DateTimeKind::Utc);
    // The form includes the milliseconds, so a date without them is refused.
    EXPECT_THROW(TimeTools::UTCDateFromString("2023-05-01T12:34:56Z"), InvalidFormat);
    EXPECT_EQ(TimeTools::DateTimeUtcFromMillisecondsSinceEpoch(1'682'899'200'000), DateTime::Utc(2023, 5, 1));
    // Too many seconds for any date, which must end in an exception and not wrap around to a wrong
    // one.
    EXPECT_THROW(TimeTools::DateTimeUtcFromSecondsSinceEpoch(std::numeric_limits<std::int64_t>::max()), OutOfRange);
}

TEST(TimeTools, RoundsAndSteps) {
    using namespace DateTimeExtensions;
    DateTime const monday(2023, 5, 1, 10, 59, 59, 999);
    EXPECT_EQ(Floor(monday, 1h), DateTime(2023, 5, 1, 10));
    EXPECT_EQ(Ceil(monday, 24h), DateTime(2023, 5, 2));
    // A time already on the boundary stays where it is.
    EXPECT_EQ(Ceil(DateTime(2023, 5, 1), 24h), DateTime(2023, 5, 1));
    EXPECT_THROW(Floor(monday, 0h), DivisionByZero);

    // The date is a Monday, and the same weekday means a full week away, never zero days.
    // Wednesday is 2 days ahead or 5 back.
    for (auto const& [day, ahead, back] :
         {std::tuple(DayOfWeek::Monday, 7, 7), {DayOfWeek::Wednesday, 2, 5}, {DayOfWeek::Sunday, 6, 1}}) {
        EXPECT_EQ(IncrementInDaysUntilNext(monday, day), monday + std::chrono::days(ahead));
        EXPECT_EQ(DecrementInDaysUntilNext(monday, day), monday - std::chrono::days(back));
    }
    // Only the hour is aimed at and the minutes are kept: 9:30 becomes 10:30. At 10:00 sharp the
    // next 10 o'clock is tomorrow's.
    EXPECT_EQ(IncrementInHoursUntilNext(DateTime(2023, 5, 1, 9, 30), 10), DateTime(2023, 5, 1, 10, 30));
    EXPECT_EQ(IncrementInHoursUntilNext(DateTime(2023, 5, 1, 10), 10), DateTime(2023, 5, 2, 10));
    EXPECT_EQ(IncrementInHoursUntilNext(DateTime(2023, 5, 1, 23, 15), 10), DateTime(2023, 5, 2, 10, 15));
    EXPECT_EQ(EndOfMonth(DateTime(2024, 2, 3)), DateTime(2024, 2, 29, 23, 59, 59));
    EXPECT_EQ(StartOfNextDay(monday), DateTime(2023, 5, 2));
    // Half a second before the epoch rounds down to -1; cutting off the fraction would give 0.
    EXPECT_EQ(SecondsSinceEpoch(DateTime::Utc(1969, 12, 31, 23, 59, 59, 500)), -1);

    // Halves go to the even multiple: 2.5 minutes become 2, and 3.5 become 4.
    EXPECT_EQ(TimeSpanExtensions::Round(150s, 60s), 120s);
    EXPECT_EQ(TimeSpanExtensions::Round(210s, 60s), 240s);
    // Goes toward zero for negative spans, so -90 min gives -60 and not -120.
    EXPECT_EQ(TimeSpanExtensions::Floor(-90min, 60min), -60min);
}
