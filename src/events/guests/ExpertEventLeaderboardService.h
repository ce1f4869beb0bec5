// The rankings of expert events. Whoever takes part in an event stands on the league service's board for his tier; his
// points are posted there, the standings are fetched for the screens, and once the event is over the mailbox brings
// what his place has earned.
#pragma once
#include "core/Callback.h"
#include "events/collection/records/ExpertEventLeaderboard.h"
#include "events/guests/RankChangeData.h"
#include "events/leagues/LeaguesService.h"
#include "rewards/records/ItemAmountWithData.h"

#include <optional>

namespace Model {
struct LeagueTier;
}

namespace ExpertEventLeaderboardService {

using Leaderboard = ExpertEventLeaderboardStore::Row;

struct LeaderboardViewDataEntry {
    std::string UserName;
    std::string UserFbId;
    bool IsSelf = false;
    std::int64_t Score = 0;
    int Rank = 0;
    std::string EntityId;
    std::vector<Model::ItemAmountWithData> PossibleRewards; // what the place would earn now
    bool RewardsVeiled = false;                             // they depend on something else, too
    std::string Hat;
    std::string Frame;
    std::string Stamp;
    std::shared_ptr<Model::LeagueTier const> LeagueTier;

    bool operator==(LeaderboardViewDataEntry const& other) const = default;
};

struct LeaderboardViewData {
    std::string AssociatedEventReference;
    std::string LeaderboardReference;
    int Segment = 0;
    std::vector<LeaderboardViewDataEntry> Entries; // the best first
    int SelfRank = 0;
};

// The player takes part from the moment he has seen the event's page or earned points of it.
bool EligibleForLeaderboard();
// The event that the player was in may be over. Then its ranking waits for its reward, and the next one may begin.
void UpdateCurrentlyTrackedEvent(std::string const& eventReference);
void RecordUserHasInteractedWithCurrentExpertEvent(std::string const& eventReference);
// Before the event's page shows.
void PrepareForEventView(std::string const& eventReference);

// Every call ends in one of its callbacks at most, and in none for a player who has gone. The lobby refreshes also
// without an event: then only a reward may be due.
void UpdateLeaderboard(std::string const& eventReference, Callback onSuccess = {}, Callback onFail = {});
void PostScore(std::string const& eventReference, int scoreDelta, Callback onSuccess = {});
// All that follows when the player has earned points; `onComplete` runs once they have arrived.
void ReportPoints(std::string const& eventReference, int points, Callback onComplete);
void FetchRankChangeData(std::string const& eventReference, std::function<void(RankChangeData)> onSuccess,
                         Callback onFail = {});

// What was fetched last; none for another event.
LeaderboardViewData const* GetMostRecentLeaderboardData(std::string_view eventReference);
std::optional<int> GetLastKnownRank(std::string const& eventReference);
void RecordUserSawLastKnownRank();
Leaderboard GetLeaderboardForRunningExpertEvent(std::string_view eventReference);
Leaderboard GetLeaderboardToUseForEventSegment(std::optional<int> tierNumber);

// Pays what the player's place in the last event has earned, once.
void CheckForLeaderboardRolloverAndDispatchRewardIfNecessary();

void DebugSetLeaderboardReferenceOverride(std::string const& reference);
void DebugResetRecords();

// For the parts of this service, and for the tables of other events.
LeaderboardViewDataEntry EntryOf(std::string const& entityId, std::string const& entityData, std::int64_t score,
                                 int rank);
void FetchLeagueData(Leaderboard const& leaderboard, LeaguesService::OnLeague onSuccess, Callback onFail,
                     bool previousSeason);
void FetchLeagueEntities(Leaderboard const& leaderboard, LeaguesService::LeagueResponse const& league,
                         LeaguesService::OnEntities onSuccess, Callback onFail, bool previousSeason);
std::vector<Model::ItemAmountWithData> RewardsOf(Model::ExpertEventLeaderboard const& leaderboard, std::int64_t score,
                                                 int rank, int players, int userHUSIndex);

}
