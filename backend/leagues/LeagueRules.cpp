/*
 * Turns shipped rows into the rules of leagues and works out what a match pays. OfMainLeague reads
 * one row with its ladder of tiers; OfExpertEvents makes a board with a single tier from each
 * event row and borrows that tier's name from the ladder. The main league's prizes depend on the
 * player's level through CoinsOfMatch, while expert boards give the same points on every level.
 */
#include "backend/leagues/LeagueRules.h"

#include "backend/leagues/ShippedRows.h"

LeagueRules LeagueRules::OfMainLeague() {
    // A player with nine matches a day climbs each week until the fifth tier, one with three stays in the second.
    constexpr double matchesADay[]{2, 3, 4, 6, 8, 11, 15, 20};
    Json const& row = ShippedRows("league").front();
    LeagueRules rules{.Id = row["reference"].AsText(),
                      .FirstSeason = DateTime::ParseIso(row["init_time"].AsText()),
                      .SeasonLength = std::chrono::seconds(NumberIn(row, "season_duration_seconds")),
                      .PrizesOfMatch = CoinsOfMatch};
    // Sized first, so that the tiers may come in any order; an index beyond the size makes at()
    // throw.
    rules.Tiers.resize(row["tiers"].Size());
    for (Json const& tier : row["tiers"].Items()) {
        auto const index = static_cast<std::size_t>(NumberIn(tier, "index"));
        // Tiers above the eighth share its number: index 9 becomes 7, which gives 20 matches a
        // day.
        rules.Tiers.at(index) = {tier["reference"].AsText(), static_cast<int>(NumberIn(tier, "max_bucket_size")),
                                 matchesADay[std::min(index, std::size(matchesADay) - 1)]};
    }
    return rules;
}

std::vector<LeagueRules> LeagueRules::OfExpertEvents(TimeSpan eventLength) {
    // Whoever has moved up a tier meets players who come more often, and from higher leagues.
    struct Crowd {
        double MatchesADay;
        std::size_t League;
    };
    constexpr Crowd crowds[]{{5, 1}, {9, 3}, {15, 5}};
    constexpr Prizes pointsOfMatch{.Usual = 24, .Top = 110};
    auto const leagues = OfMainLeague().Tiers;
    std::vector<LeagueRules> boards;
    for (Json const& row : ShippedRows("expert_event_leaderboard")) {
        // A segment outside the table takes the nearest end: 7 becomes 2, the crowd with 15
        // matches a day.
        auto const& crowd = crowds[std::clamp<std::int64_t>(NumberIn(row, "segment"), 0, std::size(crowds) - 1)];
        TimeSpan const season = std::chrono::seconds(NumberIn(row, "season_duration_seconds"));
        // Play fills the end of a season: with a season of seven days and an event of three, it
        // begins after four.
        boards.push_back({.Id = row["backend_reference"].AsText(),
                          .PointType = row["backend_point_type"].AsText(),
                          .FirstSeason = DateTime::ParseIso(row["init_time"].AsText()),
                          .SeasonLength = season,
                          .PlayBegins = season - eventLength,
                          .Tiers = {{.Name = leagues[std::min(crowd.League, leagues.size() - 1)].Name,
                                     .MatchesADay = crowd.MatchesADay}},
                          .PrizesOfMatch = [=](int) { return pointsOfMatch; }});
    }
    return boards;
}

LeagueRules::Prizes CoinsOfMatch(int level) {
    LeagueRules::Prizes prizes;
    for (Json const& stage : ShippedRows("stage")) {
        Json const* const bands = stage.Find("reward_tiers"); // an event's own matches may have none
        if (!bands || stage.Find("is_locked_stage") || NumberIn(stage, "unlock_level") > level) continue;
        double const price = static_cast<double>(NumberIn(stage["base_cost"], "amount"));
        // Keeps the dearest open stage. Of two with the same price the first stays, and one that
        // costs nothing is passed over.
        if (price <= prizes.Usual) continue;
        // This also sets Top back to zero, so the sum below holds the bands of this stage alone:
        // bands of 200 and 50 give 250.
        prizes = {.Usual = price};
        for (Json const& band : bands->Items()) prizes.Top += static_cast<double>(NumberIn(band, "soft_currency"));
    }
    return prizes;
}
