/*
 * Looks up the prize for a place and builds the board that the scoreboard service gets, with the
 * current interval in its name if it repeats.
 */
#include "events/leagues/records/Leaderboard.h"

#include "core/time/QzoSystemTime.h"
#include "core/time/TimeTools.h"
#include "events/leagues/LeaderboardService.h"

namespace Model {

std::optional<ItemAmountWithData> Leaderboard::RewardForRank(int rank) const {
    if (rank < 1 || rank > std::ssize(Rewards)) return std::nullopt;
    return Rewards[static_cast<std::size_t>(rank) - 1];
}

LeaderboardService::Leaderboard Leaderboard::GetSendableLeaderboard(std::string const& shardId) const {
    if (Type != "TIME") return {Reference, Type, shardId, Interval};
    if (!Repeats()) return {Reference, Type, shardId, DateTimeExtensions::SecondsSinceEpoch(EndTime)};
    TimeSpan const length = std::chrono::minutes(Interval);
    TimeSpan const elapsed = QzoSystemTime::Now() - EndTime;
    // With an EndTime of 12:00 and an Interval of 60, 12:30 gives 0 + 1, so the name ends in "-1"
    // and the board closes at 13:00. Up to 12:00 it is interval 0.
    std::int64_t const interval = elapsed > TimeSpan{} ? elapsed / length + 1 : 0;
    return {Reference + "-" + std::to_string(interval), Type, shardId,
            DateTimeExtensions::SecondsSinceEpoch(EndTime + length * interval)};
}

}
