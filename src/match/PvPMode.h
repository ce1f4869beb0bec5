// The match against another player.
#pragma once
#include "rewards/records/ItemAmount.h"

namespace Model {
struct BetScale;
struct Stage;
}

namespace Game {

class PvPMode {
public:
    // Of a first match, without discounts: with a bet so many times what the first stage of the campaign costs, without
    // one what the stage asks.
    static Model::ItemAmount GetCost(Model::Stage const& stage, Model::BetScale const* softCurrencyBet = nullptr);
};

}
