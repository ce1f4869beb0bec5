// Many matches of one SimulatedPlayer, for balance and for faults. The game must be loaded.
#pragma once
#include "SimulatedPlayer.h"
#include "core/time/DateTime.h"

class Simulation {
public:
    // `passTime` moves the game's clock.
    Simulation(float knowledge, int seed, std::function<void(TimeSpan)> passTime);

    struct Tally {
        int Matches = 0;
        int Wins = 0;
        int Ties = 0;
        int Boxes = 0;
        int CorrectAnswers = 0;
        std::int64_t Paid = 0;
        std::int64_t Won = 0;

        // A win counts 1, a tie what the settings say.
        double MeanScore() const;
    };
    // The player is held at the stage's first level, and lent the coins to play.
    Tally PlayStage(StageStore::Row const& stage, int matches);

    struct Day {
        int Level = 0;
        StageStore::Row Stage; // the highest that is open
        Tally Played;
        int MatchesWanted = 0;
        std::int64_t Coins = 0;
        std::int64_t Gems = 0;
    };
    // Three visits, on the player's own means.
    Day PlayDay(int matchesAVisit);

    // What must never happen and did: a question twice in a match, a balance below zero, coins that were not stored.
    std::vector<std::string> const& Faults() const { return faults; }

private:
    void Count(Game::Match const& match);
    void CheckStoredCoins();

    SimulatedPlayer player;
    std::function<void(TimeSpan)> passTime;
    Tally tally;
    std::optional<std::int64_t> coinsBeforeMatch;
    std::vector<std::string> faults;
};
