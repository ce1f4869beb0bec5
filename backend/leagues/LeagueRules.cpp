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
    rules.Tiers.resize(row["tiers"].Size());
    for (Json const& tier : row["tiers"].Items()) {
        auto const index = static_cast<std::size_t>(NumberIn(tier, "index"));
        rules.Tiers.at(index) = {tier["reference"].AsText(), static_cast<int>(NumberIn(tier, "max_bucket_size")),
                                 matchesADay[std::min(index, std::size(matchesADay) - 1)]};
    }
    return rules;
}

LeagueRules::Prizes CoinsOfMatch(int level) {
    LeagueRules::Prizes prizes;
    for (Json const& stage : ShippedRows("stage")) {
        if (stage.Find("is_locked_stage") || NumberIn(stage, "unlock_level") > level) continue;
        double const price = static_cast<double>(NumberIn(stage["base_cost"], "amount"));
        if (price <= prizes.Usual) continue;
        prizes = {.Usual = price};
        for (Json const& band : stage["reward_tiers"].Items())
            prizes.Top += static_cast<double>(NumberIn(band, "soft_currency"));
    }
    return prizes;
}
