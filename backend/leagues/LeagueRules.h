// What the league service has to know of a league. The game's own is read from its row; whoever wants another one, such
// as the ranking of an expert event, hands its rules to LeagueService::AddLeagues.
#pragma once
#include "core/time/DateTime.h"

#include <functional>
#include <string>
#include <vector>

struct LeagueRules {
    struct Tier {
        std::string Name; // the Reference of its row
        int Players = 50; // in a table
        // Of its rivals. Half of them play more.
        double MatchesADay = 6;
    };
    struct Prizes {
        double Usual = 0;
        double Top = 0;
    };

    std::string Id;        // that players ask for
    std::string PointType; // empty: the points that are sent without a type
    DateTime FirstSeason;
    TimeSpan SeasonLength{};
    TimeSpan PlayBegins{};   // so long after a season's start, where it has points only at its end
    std::vector<Tier> Tiers; // from the lowest up
    int PercentUp = 20;      // of a table; nobody leaves the ladder at its ends
    int PercentDown = 20;
    std::function<Prizes(int level)> PrizesOfMatch; // for a player of that level

    static LeagueRules OfMainLeague();
    // The rankings of expert events, whose seasons end with them.
    static std::vector<LeagueRules> OfExpertEvents(TimeSpan eventLength);
};

// What the highest stage pays that is open on this level. Its price is what a match wins on average.
LeagueRules::Prizes CoinsOfMatch(int level);
