/*
 * Computes the boards of a tug of war anew for each call from the board's name, its end and the
 * time. PlayersOf draws a team's rivals and scales their points; CrowdOfTugOfWar returns them for
 * a team's own board or sums them up for the board of both teams.
 */
#include "backend/leagues/TugOfWarCrowd.h"

#include "backend/leagues/Rival.h"
#include "core/time/TimeTools.h"

namespace {

using Entity = ScoreboardService::Entity;

std::vector<Entity> PlayersOf(std::string const& team, std::string const& event, Rival::Game const& game, DateTime now,
                              DateTime end) {
    constexpr int players = 30;
    constexpr int level = 25;
    constexpr double largestLead = 0.06;
    auto const rivals = Rival::Draw(team + event, players, level);
    double pointsAtEnd = 0;
    for (Rival const& rival : rivals) pointsAtEnd += static_cast<double>(rival.Points(game, end));
    // The draw depends on the event alone, so both teams get the same lead with opposite signs: a
    // draw of 0.75 gives 0.03, hence 1.03 for team_a and 0.97 for team_b.
    double const lead = largestLead * (2 * ChanceOf(event).NextDouble() - 1);
    // 30 players with 9 matches of 24 points make 6480 a day, or 19440 in three days.
    double const expected = players * game.MatchesADay * game.UsualPrize * TotalDays(end - game.Begin);
    double const scale = expected * (team == "team_a" ? 1 + lead : 1 - lead) / std::max(pointsAtEnd, 1.0);

    std::vector<Entity> entities;
    // Whoever has no whole point yet is left out.
    for (Rival const& rival : rivals)
        if (auto const score = static_cast<std::int64_t>(scale * static_cast<double>(rival.Points(game, now))))
            entities.push_back({.EntityId = rival.Id(), .Data = rival.EntityData("scholar"), .Score = score});
    return entities;
}

}

ScoreboardService::Crowd CrowdOfTugOfWar(ScoreboardService::Board const& board, DateTime now, TimeSpan eventLength) {
    constexpr std::string_view ofTeams = "tow_vs_", ofPlayers = "tow_";
    if (!board.Name.starts_with(ofPlayers)) return {};
    DateTime const end = TimeTools::DateTimeUtcFromSecondsSinceEpoch(board.EndTime);
    Rival::Game const game{.Begin = end - eventLength, .MatchesADay = 9, .UsualPrize = 24, .TopPrize = 110};
    ScoreboardService::Crowd crowd;
    for (std::string const team : {"team_a", "team_b"}) {
        std::string const own = std::string(ofPlayers) + team + "_";
        if (!board.Name.starts_with(ofTeams) && !board.Name.starts_with(own)) continue;
        // "tow_vs_x" and "tow_team_a_x" both give "x", so the pull equals the sum of the team's
        // own board.
        std::string const event = board.Name.substr(board.Name.starts_with(own) ? own.size() : ofTeams.size());
        auto players = PlayersOf(team, event, game, std::min(now, end), end);
        if (board.Name.starts_with(own)) return {.Entities = std::move(players)};
        std::int64_t pull = 0;
        for (Entity const& player : players) pull += player.Score;
        crowd.Entities.push_back({.EntityId = team, .Score = pull});
    }
    return crowd;
}
