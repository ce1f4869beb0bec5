// Leagues and leaderboards.
#pragma once
#include "core/Callback.h"
#include "core/flow/EventKey.h"

#include <memory>

struct LeagueRankChangeModalData;
struct LeagueSaverModalData;
struct LeagueSeasonResultsModalData;
struct LeagueSeasonRolloverData;
struct LeaguesAllTiersModalData;

namespace EventKeys {

inline constexpr EventKey<> LeaderboardsUpdated{"LeaderboardsUpdated"};
inline constexpr EventKey<Callback> ShowLeaderboards{"ShowLeaderboards"};
inline constexpr EventKey<> TopPrizeWinnersUpdated{"TopPrizeWinnersUpdated"};
inline constexpr EventKey<> LeaguesUpdated{"LeaguesUpdated"};
inline constexpr EventKey<std::shared_ptr<LeagueSeasonRolloverData>> LeagueSeasonRollover{"LeagueSeasonRollover"};
inline constexpr EventKey<Callback> ShowResultsLeaguesView{"ShowResultsLeaguesView"};
inline constexpr EventKey<> ShowLeaguesInfoModal{"ShowLeaguesInfoModal"};
inline constexpr EventKey<LeaguesAllTiersModalData> ShowLeaguesAllTiersModal{"ShowLeaguesAllTiersModal"};
inline constexpr EventKey<LeagueRankChangeModalData> ShowLeagueRankChangeModal{"ShowLeagueRankChangeModal"};
inline constexpr EventKey<LeagueSaverModalData> ShowLeagueSaverModal{"ShowLeagueSaverModal"};
inline constexpr EventKey<> DismissLeagueSaverModal{"DismissLeagueSaverModal"};
inline constexpr EventKey<LeagueSeasonResultsModalData> ShowLeagueSeasonResultsModal{"ShowLeagueSeasonResultsModal"};
}
