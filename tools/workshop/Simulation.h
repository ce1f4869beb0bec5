// Many matches of one SimulatedPlayer, for balance and for faults. The game must be loaded.
#pragma once
#include "SimulatedPlayer.h"

class Simulation {
public:
    // Counts and checks every match of the player from now on.
    explicit Simulation(SimulatedPlayer& watched);
    ~Simulation() { player.OnMatchOver = {}; }

    struct Tally {
        int Matches = 0;
        int Wins = 0;
        int Ties = 0;
        int OnTopStage = 0; // on the highest that was open, or in a room
        int Boxes = 0;
        int CorrectAnswers = 0;
        int Asked = 0;
        int AskedBefore = 0; // of these, in an earlier match
        std::int64_t Paid = 0;
        std::int64_t Won = 0;
        std::int64_t FullPrice = 0; // what `Paid` would have been without discounts
        std::int64_t Xp = 0;
        std::int64_t BoxWorth = 0; // in gems, as the boxes are priced

        // A win counts 1, a tie what the settings say.
        double MeanScore() const;
    };
    // The player is held at the stage's first level, and lent the coins to play.
    Tally PlayStage(StageStore::Row const& stage, int matches, std::shared_ptr<HardCurrencyBet const> const& bet = {});

    // Of the matches since the last call.
    Tally TakeTally();

    // What must never happen and did: a question twice in a match, a balance below zero, coins that were not stored.
    std::vector<std::string> const& Faults() const { return faults; }

private:
    void Count(Game::Match const& match);
    void CheckStoredCoins();

    SimulatedPlayer& player;
    Tally tally;
    std::optional<std::int64_t> coinsBeforeMatch;
    std::vector<std::string> faults;
};
