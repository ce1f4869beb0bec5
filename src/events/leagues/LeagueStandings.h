// The standings of the player's league: fetched from the service, and put into the form that the game shows.
#pragma once
#include "events/leagues/LeaderboardEntryData.h"
#include "events/leagues/LeaguesHelper.h"

namespace LeaguesHelper {

using OnStandings = std::function<void(LeagueDisplayData const&)>;

// Enrols the player when he is not yet.
void GetLeagueDisplayData(OnStandings onSuccess, Callback onFail, bool leagueSaverUtilized);
void GetLeagueDisplayDataAndRetryOnFail(OnStandings onSuccess, Callback onFinalFail, int numTries,
                                        bool leagueSaverUtilized);
// When a match begins, so that the standings after it tell what it changed.
void ReportScoreAndRankSeenAsMostRecentValues();

// None when the answers name what the reference data lacks.
std::optional<LeagueDisplayData> BuildLeagueDisplayData(LeaguesService::LeagueResponse const& leagueResponse,
                                                        LeaguesService::LeagueEntitiesResponse const& entitiesResponse,
                                                        bool leagueSaverUtilized);
LeagueDisplayDataEntry DefaultSelfDisplayEntry(Tier const& leagueTier, int rank, int numUsersInBucket);
RankChangeData BuildRankChangeData(LeaguesService::LeagueResponse const& leagueResponse);

// The lines between the zones, by the place of the entry that they stand in front of.
std::map<int, std::vector<LeaderboardEntryData>> GetLeagueDividersByInsertionIndex(LeagueDisplayData const& leagueData);
// All rows of the list: the players, with the lines between them.
std::vector<LeaderboardEntryData> RowsOf(LeagueDisplayData const& leagueData, bool showRewards);

}
