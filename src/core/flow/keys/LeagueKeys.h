// Leagues and leaderboards.
#pragma once
#include "core/Callback.h"
#include "core/flow/EventKey.h"

#include <memory>

struct LeagueSeasonRolloverData;

namespace EventKeys {

inline constexpr EventKey<> LeaderboardsUpdated{"LeaderboardsUpdated"};
// Hands a Callback over with the request, while LeaderboardsUpdated carries nothing: its handlers
// have to fetch the standings themselves.
inline constexpr EventKey<Callback> ShowLeaderboards{"ShowLeaderboards"};
inline constexpr EventKey<> TopPrizeWinnersUpdated{"TopPrizeWinnersUpdated"};
inline constexpr EventKey<> LeaguesUpdated{"LeaguesUpdated"};
// The rollover data is shared between holders of the pointer, not copied with it.
inline constexpr EventKey<std::shared_ptr<LeagueSeasonRolloverData>> LeagueSeasonRollover{"LeagueSeasonRollover"};
inline constexpr EventKey<Callback> ShowResultsLeaguesView{"ShowResultsLeaguesView"};
}
