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
        std::int64_t FullPrice = 0; // what `Paid` would have been without discounts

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
        std::int64_t CoinsClaimed = 0; // from goals and collection events
        int Ads = 0;
        TimeSpan LongestWait{};        // without the coins for any match
        std::vector<std::string> News; // stages, experts and events that the player had never met
    };
    // Three visits, on the player's own means. Who runs out of coins watches an ad, or else waits for some.
    Day PlayDay(int matchesAVisit);

    // Runs before each visit of a day, which count from 0.
    std::function<void(int visit)> OnVisit;

    // Where a day falls short of a fair economy; `number` counts from 1.
    static std::vector<std::string> Unfairness(Day const& day, int number);

    // What must never happen and did: a question twice in a match, a balance below zero, coins that were not stored.
    std::vector<std::string> const& Faults() const { return faults; }

private:
    // Returns how long it took.
    TimeSpan Visit(int matches, TimeSpan atMost, Day& day);
    void Claim(Day& day);
    void Count(Game::Match const& match);
    void CheckStoredCoins();

    SimulatedPlayer player;
    std::function<void(TimeSpan)> passTime;
    Tally tally;
    std::optional<std::int64_t> coinsBeforeMatch;
    std::set<std::string> met;
    std::vector<std::string> faults;
};
