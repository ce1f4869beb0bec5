// What a flash event pays on top of a match's experience or coins. It stays apart from them, for the results to show.
#pragma once
#include "rewards/ItemsToGrant.h"

namespace Model {
struct Stage;
}

namespace Game {

struct Rewards;

namespace FlashEventGameRewardService {

// At least 1 while such an event runs.
std::optional<Model::BonusItemAmount> GetBonusXpFromFlashEvent(Model::Stage const& stage, int baseXp);
void AddBonusXpFromFlashEvent(Rewards& rewards, Model::Stage const& stage, int baseXp);
// May be 0.
std::optional<Model::BonusItemAmount> GetBonusSoftCurrencyFromFlashEvent(Model::Stage const& stage,
                                                                         int baseSoftCurrency);
void AddBonusSoftCurrencyFromFlashEvent(Rewards& rewards, Model::Stage const& stage, int baseSoftCurrency);

}

}
