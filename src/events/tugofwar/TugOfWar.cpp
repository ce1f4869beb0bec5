/*
 * Places the player in one of two teams and keeps two score tables per event: the players of his
 * team, and the two teams against each other. Points go to both through ScorePosts. Fetched
 * answers land in the Known state of the player, from which the rope's position is computed.
 * GetSendableLeaderboards refreshes the table of the teams, while GetScores replaces both tables.
 * Readers get pointers into that state, so they have to use them before the next answer overwrites
 * it.
 */
#include "events/tugofwar/TugOfWar.h"

#include "core/collections/ListExtensions.h"
#include "core/flow/EventManager.h"
#include "core/flow/keys/LiveEventKeys.h"
#include "core/time/TimeTools.h"
#include "data/settings/SettingsStore.h"
#include "events/collection/LiveCollectionEvent.h"
#include "events/leagues/LeaderboardHelper.h"
#include "events/leagues/ScorePosts.h"
#include "events/tugofwar/RiggedTugOfWarHelper.h"
#include "services/authentication/SamePlayer.h"

#include <cmath>

namespace TugOfWar {
namespace {

using LeaderboardService::Leaderboard;
using LeaderboardService::LeaderboardScores;
using Scores = std::optional<LeaderboardScores>;

struct Boards {
    Scores Team; // in full
    Scores Vs;
};
struct Known {
    std::map<std::string, Boards, std::less<>> ByEvent;
};

// An event not seen before gets an empty entry, so readers find no scores rather than an error.
Boards& BoardsOf(std::string const& eventReference) { return StateOfPlayer<Known>().ByEvent[eventReference]; }

Leaderboard Board(std::string name, LiveCollectionEvent const& event) {
    return {std::move(name), "TIME", LeaderboardHelper::SHARD, DateTimeExtensions::SecondsSinceEpoch(event.EndTime())};
}

std::int64_t ScoreOf(LeaderboardScores const& board, std::string const& team) {
    auto const entity = std::ranges::find(board.TopEntities, team, &LeaderboardService::Entity::EntityId);
    return entity == board.TopEntities.end() ? 0 : entity->Score;
}

}

std::string Team(LiveCollectionEvent const& event) {
    return event.Row().TugOfWarBoards->TeamOf(AuthUserData::UserId());
}

std::string OtherTeam(LiveCollectionEvent const& event) {
    return TeamIndex(event) == 1 ? Model::TugOfWarBoardInfo::TEAM_B : Model::TugOfWarBoardInfo::TEAM_A;
}

int TeamIndex(LiveCollectionEvent const& event) { return Team(event) == Model::TugOfWarBoardInfo::TEAM_A ? 1 : 2; }

std::string NameOfPoints(LiveCollectionEvent const& event, std::string nameOfTeamA) {
    // Replaces just the last character, so the name has to end in the team's letter. Calling
    // back() on an empty string would be undefined.
    if (TeamIndex(event) == 2 && !nameOfTeamA.empty()) nameOfTeamA.back() = 'b';
    return nameOfTeamA;
}

Leaderboard TeamBoard(LiveCollectionEvent const& event) {
    return Board("tow_" + Team(event) + "_" + event.Reference(), event);
}

Leaderboard VsBoard(LiveCollectionEvent const& event) { return Board("tow_vs_" + event.Reference(), event); }

void SendProgress(int points, LiveCollectionEvent const& event) {
    if (event.IsExpired()) return;
    ScorePosts::Add({.Points = points, .Boards = {TeamBoard(event)}});
    // The entries of this table are teams, so the post has to name one.
    ScorePosts::Add({.Points = points, .Boards = {VsBoard(event)}, .Team = Team(event)});
}

std::int64_t ResultWalletAmount(LiveCollectionEvent const& event, int pointsJustEarned) {
    auto const* board = TeamBoardScore(event);
    std::int64_t const known = board && board->SelfEntity ? board->SelfEntity->Score : 0;
    // Adds what the fetched score lacks, then takes off the new points: 40 known and 15 on their
    // way, 5 of them just earned, gives 50.
    auto const points = known + ScorePosts::PointsAfterScores(TeamBoard(event).Name);
    return std::max<std::int64_t>(points - pointsJustEarned, 0);
}

void GetSendableLeaderboards(std::vector<Leaderboard>& boards, LiveCollectionEvent const& event) {
    boards.push_back(TeamBoard(event));
    auto const keep = [reference = event.Reference()](Scores scores) {
        // Without an answer the older table stays, but the listeners are told either way.
        if (scores) BoardsOf(reference).Vs = std::move(scores);
        EventManager::Trigger(EventKeys::TugOfWarVsBoardUpdate);
    };
    LeaderboardService::GetLeaderboardScores(ForSamePlayer(keep), VsBoard(event), Team(event),
                                             {.Top = 3, .GetUserData = false});
}

void GetScores(LiveCollectionEvent const& event, Callback onComplete) {
    using LeaderboardService::GetScoresResponse;
    std::string const team = Team(event), player = AuthUserData::UserId();
    auto const keep = [=, event = event.Reference(), teamBoard = TeamBoard(event).Name,
                       vsBoard = VsBoard(event).Name](GetScoresResponse answer) {
        // The player is looked up in the table of his team, and the team in the table of the two.
        BoardsOf(event) = {answer.GetScoresForBoard(player, teamBoard), answer.GetScoresForBoard(team, vsBoard)};
        SafeInvoke(onComplete);
    };
    // The callback goes along a second time, beside the one inside keep, for the case that no
    // answer comes.
    LeaderboardService::GetLeaderboardScores(ForSamePlayer(keep), {TeamBoard(event), VsBoard(event)},
                                             std::vector{team, player}, {.Top = LeaderboardHelper::MaxEntries()},
                                             onComplete);
}

LeaderboardScores const* TeamBoardScore(LiveCollectionEvent const& event) {
    // The table from GetScores goes before the one that LeaderboardHelper holds.
    if (auto const& full = BoardsOf(event.Reference()).Team) return &*full;
    auto const* boards = LeaderboardHelper::LeaderboardScores();
    if (!boards) return nullptr;
    auto const board = boards->find(TeamBoard(event).Name);
    return board == boards->end() ? nullptr : &board->second;
}

LeaderboardScores const* VsBoardScore(LiveCollectionEvent const& event) {
    auto const& scores = BoardsOf(event.Reference()).Vs;
    return scores ? &*scores : nullptr;
}

bool HasFullScores(LiveCollectionEvent const& event) { return BoardsOf(event.Reference()).Team.has_value(); }

float CurrentTeamPercentage(LiveCollectionEvent const& event) {
    if (RiggedTugOfWarHelper::UseRiggedProgressInfo(event)) return RiggedTugOfWarHelper::GetScore(event);
    auto const* board = VsBoardScore(event);
    if (!board) return 0.5f;
    bool const skewed = SettingsStore::GetBool(Model::Settings::ENABLE_SKEWED_TOW_SCORE_FORMULA);
    // The player's own team goes in first, whatever its letter, so the result is already the share
    // of his team.
    return (skewed ? SkewedTeamAPercentage : UnSkewedTeamAPercentage)(ScoreOf(*board, Team(event)),
                                                                      ScoreOf(*board, OtherTeam(event)));
}

float UnSkewedTeamAPercentage(std::int64_t teamA, std::int64_t teamB) {
    std::int64_t const both = teamA + teamB;
    // 30 to 10 gives 0.75. Without points the rope stays in the middle, and nothing is divided by
    // 0.
    return both < 1 ? 0.5f : static_cast<float>(teamA) / static_cast<float>(both);
}

float SkewedTeamAPercentage(std::int64_t teamA, std::int64_t teamB) {
    std::int64_t const both = teamA + teamB;
    if (both < 1) return 0.5f;
    float const lead = static_cast<float>(teamA - teamB) / static_cast<float>(both);
    // A negative base with a fractional exponent would give NaN, so the sign is taken off and put
    // back. 55 to 45 is a lead of 0.1, which becomes about 0.215 and a share of about 0.61 in
    // place of 0.55. A lead of 1 still gives the whole rope.
    return 0.5f + 0.5f * std::copysign(std::pow(std::abs(lead), 2 / 3.f), lead);
}

}
