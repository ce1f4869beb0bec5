// Three streaks: days in a row with a visit, days in a row with a match, and matches in a row won at the top prize. A
// day is one of the server's clock, but neighbours on the player's calendar are neighbours, too; while the server's
// time is unknown, no streak of days moves.
#pragma once
#include "core/time/DateTime.h"
#include "data/local/SinglePlayerRecord.h"

class PlayerStreaksProgress : public SinglePlayerRecord<PlayerStreaksProgress> {
public:
    PlayerStreaksProgress()
        : SinglePlayerRecord("player_streaks_progress") {}

    int CurrentTopPrizeWinStreak = 0;
    int CurrentLoginStreak = 0;
    int CurrentDailyGamePlayedStreak = 0;
    DateTime LastLoginTime() const;
    void SetLastLoginTime(DateTime time);
    DateTime LastGameFinishedTime() const;
    void SetLastGameFinishedTime(DateTime time);

    // The session before may have begun later than the login that was noted last.
    void UpdateLoginStreak(std::optional<DateTime> previousLogin = std::nullopt);
    void UpdateLastGamePlayedTimeAndStreakUponLoggingIn();
    void UpdateLastGamePlayedTimeAndStreakAfterPlayingGame();
    void UpdateTopPrizeWinStreak(bool hasWon);

    void ApplyMigrationFromPlayerStatsV15(int topPrizeWinStreak, DateTime lastLogin, int loginStreak);
    void DebugSetCurrentLoginStreak(int loginStreak);

private:
    friend struct Describe<PlayerStreaksProgress>;
    void FollowTheClock(DateTime now);

    std::string lastLoginTime;
    std::string lastGameFinishedTime;
};

template <> struct Describe<PlayerStreaksProgress> {
    using Streaks = PlayerStreaksProgress;
    static constexpr std::string_view model = "player_streaks_progress";
    static constexpr FieldList fields{
        Member<&Streaks::CurrentTopPrizeWinStreak>,
        Field{"last_login_time_string", &Streaks::lastLoginTime},
        Member<&Streaks::CurrentLoginStreak>,
        Field{"last_game_finished_time_string", &Streaks::lastGameFinishedTime},
        Member<&Streaks::CurrentDailyGamePlayedStreak>,
    };
};
