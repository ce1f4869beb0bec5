/*
 * Counts streaks of logins, matches and top prize wins, and stores them along with the times the
 * streaks of days are measured from. For those, the days between the stored time and the server's
 * present one decide whether a streak grows, stays or starts again at 1. A login first lets the
 * record follow a clock that has jumped, then counts, and stores the new time last, because the
 * count needs the old one. The setters of the times also write the whole record, so a streak has
 * to be set before they are called.
 */
#include "player/PlayerStreaksProgress.h"

#include "core/time/QzoSystemTime.h"
#include "core/time/TimeTools.h"
#include "data/local/Chapter.h"
#include "data/local/StoredDate.h"
#include "player/PlayerStats.h"

namespace {

// Counts changes of date, not spans of 24 hours: 23:50 to 00:10 gives 1. Negative when `later` is
// the earlier one.
int DatesBetween(DateTime earlier, DateTime later) { return ToInteger<int>(TotalDays(later.Date() - earlier.Date())); }

// Far from Greenwich one evening may lie before the server's midnight and the next one after it.
int DaysBetween(DateTime earlier, DateTime later) {
    int const days = DatesBetween(earlier, later);
    // Eight hours behind the server, Monday 15:00 and Tuesday 17:00 are Monday 23:00 and Wednesday
    // 01:00 there: 2 days by its dates, 1 by the player's, so the result is 1.
    return days == 2 && DatesBetween(earlier.ToLocalTime(), later.ToLocalTime()) == 1 ? 1 : days;
}

int NextStreak(int streak, DateTime previous, DateTime now) {
    // From a streak of 4, the same day gives 4, the next day 5, and two days later 1. A streak of
    // 0 becomes 1 even on the same day.
    int const days = DaysBetween(previous, now);
    if (days <= 0) return std::max(1, streak); // also when the clock was ahead then
    return days == 1 ? streak + 1 : 1;
}

}

DateTime PlayerStreaksProgress::LastLoginTime() const { return ReadStoredDate("PlayerStreaksProgress", lastLoginTime); }
DateTime PlayerStreaksProgress::LastGameFinishedTime() const {
    return ReadStoredDate("PlayerStreaksProgress", lastGameFinishedTime);
}

void PlayerStreaksProgress::SetLastLoginTime(DateTime time) {
    lastLoginTime = TimeTools::StringFromDate(time);
    Write();
}

void PlayerStreaksProgress::SetLastGameFinishedTime(DateTime time) {
    lastGameFinishedTime = TimeTools::StringFromDate(time);
    Write();
}

// A gap breaks the streaks of days. If only the clock had shown one, they go on as they were before it: what was put
// aside so shortly before now can't have been followed by a real gap.
void PlayerStreaksProgress::FollowTheClock(DateTime now) {
    static Chapter const days("streaks_of_days", {std::string(Describe<PlayerStreaksProgress>::model)});
    DateTime const last = LastLoginTime();
    // The absolute value also catches a stored login that lies days ahead of now.
    bool const gap = std::abs(DaysBetween(last, now)) > 1;
    auto const latest = gap ? days.LatestBefore(now) : std::nullopt;
    bool const wasNone = latest && DaysBetween(ReadStoredDate("PlayerStreaksProgress", *latest), now) <= 1;
    if (wasNone && days.FollowClock(last)) {
        // The top prize streak isn't copied back: it counts matches, and no clock can break it.
        auto const before = PlayerData::Read<PlayerStreaksProgress>(Reference);
        CurrentLoginStreak = before->CurrentLoginStreak;
        CurrentDailyGamePlayedStreak = before->CurrentDailyGamePlayedStreak;
        lastLoginTime = before->lastLoginTime;
        lastGameFinishedTime = before->lastGameFinishedTime;
        return;
    }
    if (gap) days.PutAside(lastLoginTime);
    if (last > now) lastLoginTime = TimeTools::StringFromDate(now);
}

void PlayerStreaksProgress::UpdateLoginStreak(std::optional<DateTime> previousLogin) {
    if (!QzoSystemTime::HasServerTime()) return;
    DateTime const now = QzoSystemTime::Now();
    FollowTheClock(now);
    // A login from outside counts only if it lies between the noted one and now. Noted on Monday,
    // begun again on Tuesday, now Wednesday: the streak grows instead of breaking. An empty
    // optional compares as less than any time, so resetting it changes nothing.
    if (previousLogin > now || previousLogin < LastLoginTime()) previousLogin.reset();
    CurrentLoginStreak = NextStreak(CurrentLoginStreak, previousLogin.value_or(LastLoginTime()), now);
    SetLastLoginTime(now);
    PlayerStats::GetUserInstance()->SetLastLoginTime(now);
}

void PlayerStreaksProgress::UpdateLastGamePlayedTimeAndStreakUponLoggingIn() {
    if (!QzoSystemTime::HasServerTime()) return;
    // Only clears a broken streak. After a match yesterday it stays, for today's match to add to.
    if (DaysBetween(LastGameFinishedTime(), QzoSystemTime::Now()) > 1) CurrentDailyGamePlayedStreak = 0;
    Write();
}

void PlayerStreaksProgress::UpdateLastGamePlayedTimeAndStreakAfterPlayingGame() {
    if (!QzoSystemTime::HasServerTime()) return;
    DateTime const now = QzoSystemTime::Now();
    CurrentDailyGamePlayedStreak = NextStreak(CurrentDailyGamePlayedStreak, LastGameFinishedTime(), now);
    SetLastGameFinishedTime(now);
}

void PlayerStreaksProgress::UpdateTopPrizeWinStreak(bool hasWon) {
    CurrentTopPrizeWinStreak = hasWon ? CurrentTopPrizeWinStreak + 1 : 0;
    Write();
}

void PlayerStreaksProgress::ApplyMigrationFromPlayerStatsV15(int topPrizeWinStreak, DateTime lastLogin,
                                                             int loginStreak) {
    CurrentTopPrizeWinStreak = topPrizeWinStreak;
    // With a login streak of 5 and a last login yesterday, a match today makes the streak of
    // matches 6.
    CurrentLoginStreak = CurrentDailyGamePlayedStreak = loginStreak;
    lastLoginTime = lastGameFinishedTime = TimeTools::StringFromDate(lastLogin);
    Write();
}

void PlayerStreaksProgress::DebugSetCurrentLoginStreak(int loginStreak) {
    CurrentLoginStreak = loginStreak;
    Write();
}
