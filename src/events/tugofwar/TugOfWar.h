// A tug of war as the signed-in player sees it: his team, its scoreboard and that of the two teams, and where the rope
// stands. The scores are those that were fetched last, for this event and this player.
#pragma once
#include "core/Callback.h"
#include "events/leagues/LeaderboardService.h"

class LiveCollectionEvent;

namespace TugOfWar {

// "team_a" or "team_b".
std::string Team(LiveCollectionEvent const& event);
std::string OtherTeam(LiveCollectionEvent const& event);
int TeamIndex(LiveCollectionEvent const& event); // 1 for team A
// The points of team B have a text of their own: "cat_points_b" beside "cat_points_a".
std::string NameOfPoints(LiveCollectionEvent const& event, std::string nameOfTeamA);
// The players of the team, and the two teams.
LeaderboardService::Leaderboard TeamBoard(LiveCollectionEvent const& event);
LeaderboardService::Leaderboard VsBoard(LiveCollectionEvent const& event);

// Points that the player has won, for himself and for his team.
void SendProgress(int points, LiveCollectionEvent const& event);
// What he had before the points that he has just earned.
std::int64_t ResultWalletAmount(LiveCollectionEvent const& event, int pointsJustEarned);

// Adds the team's board to those that are fetched for the player, and asks for the other one.
void GetSendableLeaderboards(std::vector<LeaderboardService::Leaderboard>& boards, LiveCollectionEvent const& event);
// Both in full, as the result shows them. Runs the callback also when nothing comes.
void GetScores(LiveCollectionEvent const& event, Callback onComplete);

// None before they were fetched.
LeaderboardService::LeaderboardScores const* TeamBoardScore(LiveCollectionEvent const& event);
LeaderboardService::LeaderboardScores const* VsBoardScore(LiveCollectionEvent const& event);
bool HasFullScores(LiveCollectionEvent const& event);

// The part of the rope that the player's team holds, from 0 to 1.
float CurrentTeamPercentage(LiveCollectionEvent const& event);
float UnSkewedTeamAPercentage(std::int64_t teamA, std::int64_t teamB);
// Makes more of a small lead.
float SkewedTeamAPercentage(std::int64_t teamA, std::int64_t teamB);

}
