// What the player's final place in an expert event has earned.
#include "core/time/QzoSystemTime.h"
#include "data/local/Transaction.h"
#include "events/EventService.h"
#include "events/guests/ExpertEventLeaderboardService.h"
#include "events/guests/PlayerExpertEventLeaderboardSupportDataStore.h"
#include "rewards/mailbox/MailboxMessageStore.h"

namespace ExpertEventLeaderboardService {
namespace {

using Registration = PlayerExpertEventLeaderboardSupportDataStore::Registration;

// None when nothing is due.
std::optional<Registration> DueReward() {
    auto const record = PlayerExpertEventLeaderboardSupportDataStore::Instance();
    if (!record || !record->UserWasRegisteredForPreviousLeaderboard() || record->PreviousLeaderboardRewardClaimed())
        return std::nullopt;
    return record->PreviousLeaderboard();
}

// Two checks may have asked for it, and the mail of the first brings it.
void SendRewards(Registration const& due, LeaguesService::LeagueResponse const& standing, int players) {
    auto const leaderboard = ExpertEventLeaderboardStore::Get(due.LeaderboardReference);
    auto const stillDue = DueReward();
    if (!leaderboard || !stillDue || stillDue->EventReference != due.EventReference) return;
    Com::Tarv::Sqlite::Transaction transaction;
    PlayerExpertEventLeaderboardSupportDataStore::Instance()->RecordPreviousLeaderboardRewardClaimed();
    int const rank = Clamped<int>(standing.LatestRank);
    for (auto const& reward : RewardsOf(*leaderboard, standing.LatestScore, rank, players, due.UserHUSIndex))
        MailboxMessageStore::AddNewMessage(Model::MailboxMessage::NewExpertEventLeaderboardReward(
            due.EventReference, reward.ItemAmount(), rank, std::to_string(standing.BucketIndex), players,
            std::to_string(leaderboard->Segment)));
    transaction.Commit();
}

}

void CheckForLeaderboardRolloverAndDispatchRewardIfNecessary() {
    auto const due = DueReward();
    DateTime const now = QzoSystemTime::Now();
    // The server knows the last ranking in which he scored, however long he was away.
    if (!due || !QzoSystemTime::HasServerTime() || now < due->RewardClaimValidTimeStart) return;
    auto const leaderboard = ExpertEventLeaderboardStore::Get(due->LeaderboardReference);
    if (!leaderboard || !EventService::GetCollectionEvent(due->EventReference)) return;
    // What fails is tried again with the next refresh.
    auto const countPlayers = [=](LeaguesService::LeagueResponse const& standing) {
        auto const send = [=](LeaguesService::LeagueEntitiesResponse const& table) {
            SendRewards(*due, standing, table.TotalEntityNumber);
        };
        FetchLeagueEntities(leaderboard, standing, send, {}, true);
    };
    FetchLeagueData(leaderboard, countPlayers, {}, true);
}

}
