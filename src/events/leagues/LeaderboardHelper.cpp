#include "events/leagues/LeaderboardHelper.h"

#include "core/collections/ListExtensions.h"
#include "core/flow/keys/LeagueKeys.h"
#include "core/time/QzoSystemTime.h"
#include "core/time/TimeTools.h"
#include "data/local/Transaction.h"
#include "data/local/UserDataStore.h"
#include "data/settings/SettingsStore.h"
#include "events/EventService.h"
#include "events/leagues/EntityData.h"
#include "events/leagues/ScorePosts.h"
#include "lobby/features/FeatureManager.h"
#include "rewards/mailbox/MailboxMessageStore.h"
#include "services/authentication/SamePlayer.h"
#include "services/social/FriendManager.h"

namespace LeaderboardHelper {
namespace {

struct Answer {
    std::optional<ScoresByReference> Scores;
    int Request = 0;
};

struct Boards {
    Answer Scores;
    Answer Winners;
    int Requests = 0;
    std::int64_t LastUpdateRequestTime = 0;
    int ResultsProcessed = 0;
};

Boards& Current() { return StateOfPlayer<Boards>(); }

bool IsOpen(Model::Leaderboard const& board) { return board.Repeats() || board.EndTime > QzoSystemTime::Now(); }

template <class Condition> std::vector<LeaderboardService::Leaderboard> OpenBoards(Condition wanted) {
    auto const rows =
        LeaderboardStore::All([&](Model::Leaderboard const& board) { return IsOpen(board) && wanted(board); });
    return ListExtensions::Map(rows, [](auto const& row) { return row->GetSendableLeaderboard(SHARD); });
}

bool CanSend() { return AuthTokenInfo::IsAuthenticated() && QzoSystemTime::HasServerTime(); }

void Send(std::vector<LeaderboardService::Leaderboard> const& boards, LeaderboardService::Entity const& entity,
          bool absolute) {
    if (!boards.empty()) LeaderboardService::SendProgress(boards, entity, absolute);
}

// Keeps the answer in place of the last one, unless somebody else plays now.
auto Keeping(Answer Boards::*place, EventKey<> const& news) {
    return ForSamePlayer(
        [place, &news, request = ++Current().Requests](LeaderboardService::GetEntityScoresResponse answer) {
            Current().*place = {answer.ScoresByReference(), request};
            EventManager::Trigger(news);
        });
}

// A board without a row belongs to a live event, or to nobody any more.
void OfferToEvents(LeaderboardService::LeaderboardResult const& result) {
    for (auto const& event : EventService::GetAllEvents())
        if (auto const taker = event->AsCollectionEvent(); taker && taker->ProcessLeaderboardResult(result)) return;
}

ScoresByReference* Kept(Answer& answer) { return answer.Scores ? &*answer.Scores : nullptr; }

}

void SendProgressSelf(std::string const& objective, std::int64_t score, bool absolute) {
    if (!CanSend()) return;
    auto const boards = GetLeaderboardsForObjective(objective, true);
    if (absolute)
        Send(boards, SelfEntity(score, 0), true);
    else if (!boards.empty())
        ScorePosts::Add({.Points = score, .Boards = boards});
}

void SendProgressAbstractEntity(std::string const& objective, std::int64_t score, std::string const& entityId,
                                std::string const& data, bool absolute) {
    if (CanSend())
        Send(GetLeaderboardsForObjective(objective, false), {.EntityId = entityId, .Data = data, .Score = score},
             absolute);
}

std::vector<LeaderboardService::Leaderboard> GetLeaderboardsForObjective(std::string const& objective,
                                                                         bool entityIsUserId) {
    return OpenBoards([&](Model::Leaderboard const& board) {
        return board.Objective == objective && board.EntityIsUserId == entityIsUserId;
    });
}

std::vector<LeaderboardService::Leaderboard> GetActiveLeaderboards(Model::Leaderboard::FetchGroups fetchGroup) {
    return OpenBoards(
        [&](Model::Leaderboard const& board) { return board.EntityIsUserId && board.FetchGroup == fetchGroup; });
}

void UpdateLeaderboardScores() {
    auto boards = GetActiveLeaderboards(Model::Leaderboard::FetchGroups::Regular);
    EventService::GetActiveEventLeaderboards(boards);
    if (boards.empty()) return;
    std::vector ids{AuthUserData::UserId()};
    std::ranges::copy(FriendManager::GetFriendIds(FriendManager::FACEBOOK), std::back_inserter(ids));
    LeaderboardService::GetLeaderboardEntityScores(Keeping(&Boards::Scores, EventKeys::LeaderboardsUpdated), boards,
                                                   MaxEntries(), ids, true);
}

void UpdateTopPrizeWinners() {
    auto const boards = GetActiveLeaderboards(Model::Leaderboard::FetchGroups::TopPrizeWinners);
    if (boards.empty()) return;
    LeaderboardService::GetLeaderboardEntityScores(Keeping(&Boards::Winners, EventKeys::TopPrizeWinnersUpdated), boards,
                                                   SettingsStore::GetInt(Model::Settings::TOP_PRIZE_WINNERS_LOADED),
                                                   std::vector{AuthUserData::UserId()}, true);
}

ScoresByReference* LeaderboardScores() { return Kept(Current().Scores); }
ScoresByReference* TopPrizeWinners() { return Kept(Current().Winners); }
int RequestsForScores() { return Current().Requests; }
int RequestOfScores() { return Current().Scores.Request; }

void CheckForRewards() {
    if (!QzoSystemTime::HasServerTime()) return;
    // The same results may be asked for twice before they are paid. What ends after the request that is paid waits for
    // the next one.
    auto const process = [processed = Current().ResultsProcessed,
                          asked = DateTimeExtensions::SecondsSinceEpoch(QzoSystemTime::Now())](
                             LeaderboardService::GetResultsResponse const& response) {
        if (processed != Current().ResultsProcessed) return;
        Current().LastUpdateRequestTime = asked;
        ProcessLeaderboardResults(response);
    };
    LeaderboardService::GetLeaderboardResults(ForSamePlayer(process), UserDataStore::GetLong(LAST_RESULTS_CHECK, 0),
                                              {"team_a", "team_b"});
}

void ProcessLeaderboardResults(LeaderboardService::GetResultsResponse const& response) {
    if (!QzoSystemTime::HasServerTime()) return;
    auto const leagues = FeatureStore::Get(FeatureManager::LEAGUES);
    bool const leaguesRun = leagues && leagues->Enabled;
    Com::Tarv::Sqlite::Transaction transaction;
    for (auto const& result : response.Leaderboards) {
        auto const board = LeaderboardStore::Get(result.Leaderboard.Reference());
        if (!board) OfferToEvents(result);
        if (!board || leaguesRun) continue;
        if (auto const reward = board->RewardForRank(result.Entity.Rank))
            MailboxMessageStore::AddNewMessage(Model::MailboxMessage::NewLeaderboardReward(
                reward->ItemReference, reward->Amount(), board->Name, result.Entity.Rank));
    }
    UserDataStore::Set(LAST_RESULTS_CHECK, Current().LastUpdateRequestTime);
    transaction.Commit();
    ++Current().ResultsProcessed;
}

LeaderboardService::Entity SelfEntity(std::int64_t score, int rank) {
    return {.EntityId = AuthUserData::UserId(), .Data = EntityData::SelfData().AsJson(), .Score = score, .Rank = rank};
}

int MaxEntries() { return SettingsStore::GetInt(Model::Settings::LEADERBOARD_MAX_ENTRY_COUNT); }

}
