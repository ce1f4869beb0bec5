// The player in his league: which one it is, whether he takes part, and the points that his matches bring. The
// standings are fetched in LeagueStandings.h, and what a season's end brings stands in LeagueSeason.h.
#pragma once
#include "core/Callback.h"
#include "events/leagues/LeagueDisplayData.h"
#include "events/leagues/LeaguesService.h"

namespace LeaguesHelper {

// Points that don't arrive are sent again after so many seconds, and less often once that has failed so many times.
inline constexpr int SCORE_RETRY_DELAY = 5;
inline constexpr int MAX_SCORE_RETRY_ATTEMPTS = 10;
inline constexpr int MAX_FETCH_RETRY_ATTEMPTS_AFTER_RESTORING_TIER = 3;
inline constexpr int DEFAULT_LEAGUE_TIER_IDX = 0;

inline constexpr char const* USER_REGISTERED = "leagues.user_registered";
inline constexpr char const* CUR_SEASON_END_TIME = "leagues.cur_season_end_time";
inline constexpr char const* MOST_RECENT_TIER_REF = "leagues.most_recent_tier_ref";
inline constexpr char const* LAST_SEEN_RANK = "leagues.last_seen_rank";
inline constexpr char const* LAST_SEEN_SCORE = "leagues.last_seen_score";
inline constexpr char const* OPENED_BY_ITSELF = "leagues.opened_by_itself";

// The league and its tiers. There is no tier without a league.
LeagueStore::Row GetActiveLeague();
void DebugOverrideActiveLeague(std::string const& reference);
Tier TierOf(LeagueStore::Row const& league, Model::LeagueTier const* tier);
Tier MostRecentTier();
void SetMostRecentTier(Model::LeagueTier const& tier);
Tier GetDefaultLeagueTier();
Tier GetLeagueTierOrDefaultFromReference(std::string_view reference);
bool IsAtMaxTier();

// Who may take part. Leagues show for everybody who could if his level were high enough.
bool EligibleForLeagues(int userLevel);
bool EligibleForLeaguesNotConsideringLevel();
bool HighEnoughLevelForActiveLeague(int userLevel);
int ActiveLeagueUnlockLevel();
// True once a session and every other day at most: then the page opens by itself.
bool ShouldShowLeaguesOnLobbyEnter(int userLevel);

bool UserRegistered();
void RegisterUserIfApplicable(Callback onSuccess, Callback onFail);

void SendScore(std::int64_t scoreDelta, std::function<void(bool)> onComplete);
// The points of a match: stored with it, and sent until they arrive.
void SendScoreAndRetryOnFail(std::int64_t scoreDelta);

LeaguesService::Entity SelfEntity(std::int64_t scoreDelta);
void FetchActiveLeagueData(LeaguesService::OnLeague onSuccess, Callback onFail, bool previousSeason);
// The whole table of that standing.
void FetchActiveLeagueEntities(LeaguesService::LeagueResponse const& leagueResponse,
                               LeaguesService::OnEntities onSuccess, Callback onFail, bool previousSeason);

// The end of the season that the game last knew of, in seconds since 1970; 0 before the first.
std::int64_t CurSeasonEndTime();
void SetCurSeasonEndTime(std::int64_t time);
// Names a season in reports.
std::string SeasonLoggingReference(std::int64_t secondsSinceEpoch);

// What the player has seen of his rank.
std::int64_t LastSeenRank();
std::int64_t LastSeenScore();
void ReportScoreAndRankSeen(std::int64_t score, std::int64_t rank);

// The standings that were fetched last for this player; none before the first. Whoever shows them listens to
// EventKeys::LeaguesUpdated.
LeagueDisplayData const* CachedLeagueData();
void UpdateCachedLeagueDataAndFireUpdateEvent(LeagueDisplayData newData);
void InvalidateCachedLeagueData();

// Room for the dividers in a list of the standings.
int MaxDividerEntries();

}
