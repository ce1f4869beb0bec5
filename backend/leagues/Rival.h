// A player whom nobody plays: he fills the tables of the leagues and the boards. All that there is to know of him
// follows from his id, and what he wins from the clock. So he plays on while the game is closed, has good days and bad
// ones, and never reacts to the player.
#pragma once
#include "core/chance/Random.h"
#include "core/time/DateTime.h"
#include "engine/values/Json.h"

class Rival {
public:
    // What matches pay there, and how often people like him play.
    struct Game {
        DateTime Begin;
        double MatchesADay = 0; // half of them play more
        double UsualPrize = 0;
        double TopPrize = 0;
        bool SomeGiveUp = true; // one in five, after a day or two
    };

    Rival(std::uint32_t number, int level);
    // None for the id of anybody else.
    static std::optional<Rival> Of(std::string_view id);
    // Different people with different names, the same ones for the same seed. Their levels lie around the one given.
    static std::vector<Rival> Draw(std::string const& seed, int count, int level);

    std::string Id() const;
    std::string Name() const;
    // What a table shows of him: the JSON of LeaderboardHelper::EntityData.
    std::string EntityData(std::string const& leagueTier) const;
    // What his profile shows, as InventoryService keeps it for players.
    std::vector<Json> PublicRecords() const;

    // Match by match, in sittings at his own hours.
    std::int64_t Points(Game const& game, DateTime until) const;
    // For a game that began long ago: as if he played all the time.
    std::int64_t SteadyPoints(Game const& game, DateTime until) const;

private:
    Random Chance(std::string_view about) const;
    double MatchesADay(Game const& game) const;
    double PointsOfDay(Game const& game, DateTime day, double matches, DateTime until) const;

    std::uint32_t number;
    int level;
};

// The same for the same text, on every machine.
Random ChanceOf(std::string_view text);

// Standings move in steps, so that what is asked one after the other fits together.
DateTime LastMove(DateTime now);
