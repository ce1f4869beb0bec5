// What a match on a stage costs and can pay with the bets that the player has chosen, as the lobby tells it beforehand.
#pragma once
#include "events/collection/CollectionEventHelper.h"
#include "lobby/stages/records/Stage.h"
#include "match/bets/ThemedStageBet.h"

struct StageOffer {
    StageStore::Row Stage;
    std::shared_ptr<Model::BetScale const> SoftCurrencyBet{};
    std::shared_ptr<::HardCurrencyBet const> HardCurrencyBet{};
    std::shared_ptr<Game::ThemedStageBet const> ThemedBet{}; // in a themed room

    // Empty for a stage of no known kind.
    Game::ModeCost GetStageCost() const;
    int MaxCurrencyReward() const;
    // How many times the prize without the gem bet, to one decimal.
    float BonusMultiplier() const;
    std::string BestBox() const;
    // One entry for each event that collects here, in the order of display; beside them, a room's own come first.
    std::vector<CollectionPointsDisplayData> MaxPoints(int userLevel) const;
};
