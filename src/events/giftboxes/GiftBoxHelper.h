// How one card is drawn from a pool, and which stage and level a gift box counts as.
#pragma once
#include "core/chance/Random.h"
#include "events/giftboxes/records/GiftBox.h"
#include "rewards/ItemsToGrant.h"

#include <functional>

struct GetRewardsResult {
    Model::ItemsToGrant ItemsToGrant;
    std::vector<Model::ItemsToGrant> PotentialExtraCards; // which the player may be offered on top
};

namespace GiftBoxHelper {

using Pool = std::vector<Model::GiftBoxItem>;

struct GiftboxChosenReward {
    Model::GiftBoxItem ChosenGiftBoxItem;
    Model::ItemAmountWithData Reward;
};

Pool PoolWithId(std::string_view poolId);
// What can be drawn at that stage: experts and other cards of later stages stay out.
Pool PreFilterRewardPoolBeforeApplyingConstraints(Pool pool, int stageIndex);
// The same, with lifelines in place of experts who have nothing more to learn.
Pool FilterRewardPoolAsSingleStep(Pool pool, int stageIndex);
Model::ItemAmountWithData PostProcessRewardAfterApplyingConstraints(Model::ItemAmountWithData const& reward,
                                                                    Random& rand);

// The pool must not be empty. Both functions may be missing.
GiftboxChosenReward ChooseRandomReward(Pool const& pool, Random& rand,
                                       std::function<int(int)> const& softCurrencyScaleFunction = {},
                                       std::function<int(Model::GiftBoxItem const&)> const& getForcedAmount = {});

// The same match always gives the same cards.
int SeedOf(std::string_view matchId);
int GetGiftboxStageIndex(std::string const& stageReference, int userLevel);
int GetDefaultBoxLevel(int userLevel);
inline int BoxLevelForDisplay(int giftboxLevel) { return giftboxLevel + 1; }

}
