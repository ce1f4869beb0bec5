// The scoreboards beside the leagues: it sends what the player achieves to every board that counts it, keeps the latest
// scores for the screens, and puts what finished boards pay into the mailbox.
#pragma once
#include "events/leagues/LeaderboardService.h"
#include "events/leagues/records/Leaderboard.h"

namespace LeaderboardHelper {

using LeaderboardService::ScoresByReference;

inline constexpr char const* LAST_RESULTS_CHECK = "last_leaderboard_check";
inline constexpr char const* SHARD = "shard_1";
inline constexpr char const* WIN_COINS = "win_coins";

// Progress towards an objective, such as coins won. An absolute score takes the place of the old one.
void SendProgressSelf(std::string const& objective, std::int64_t score, bool absolute);
// That of somebody who is no player, such as a team.
void SendProgressAbstractEntity(std::string const& objective, std::int64_t score, std::string const& entityId,
                                std::string const& data, bool absolute);

// The boards that are open now.
std::vector<LeaderboardService::Leaderboard> GetLeaderboardsForObjective(std::string const& objective,
                                                                         bool entityIsUserId);
std::vector<LeaderboardService::Leaderboard> GetActiveLeaderboards(Model::Leaderboard::FetchGroups fetchGroup);

// Both tell the bus when an answer has come: LeaderboardsUpdated and TopPrizeWinnersUpdated.
void UpdateLeaderboardScores();
void UpdateTopPrizeWinners();
// The latest answers for this player; none before the first.
ScoresByReference* LeaderboardScores();
// Requests are counted, so that one can tell what the scores can't contain yet: whatever came to a board after the
// request that they answer. 0 before the first answer.
int RequestsForScores();
int RequestOfScores();
ScoresByReference* TopPrizeWinners();

// Asks what the boards that ended since the last time pay.
void CheckForRewards();
void ProcessLeaderboardResults(LeaderboardService::GetResultsResponse const& response);

LeaderboardService::Entity SelfEntity(std::int64_t score, int rank);
// Places that a board shows.
int MaxEntries();

}
