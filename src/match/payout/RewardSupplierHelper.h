// Reads boxes and coins off a ladder. A box is named by its reference, which is empty for none.
#pragma once
#include "match/BasePvPMode.h"

namespace Game::RewardSupplierHelper {

using Ladder = std::vector<Model::QuestionTierInfo>;

std::string GetPvPGiftBoxReward(BasePvPMode::MatchResult result, int lastCorrectIndex, Ladder const& ladder);
// The player's box, or else the lowest.
std::string GetPvPOpponentGiftBoxReward(BasePvPMode::MatchResult result, int lastCorrectIndex, Ladder const& ladder);

// The highest box on that rung or below it.
std::string GetGiftBoxRewardReferenceFromRewardTierProgress(int tierIndex, Ladder const& ladder);
std::string GetTopGiftBoxRewardReference(Ladder const& ladder);
// A tie also wins the box on the rung that both missed.
std::string GetTieGiftBoxRewardReference(int tierIndex, Ladder const& ladder);
std::string GetBottomGiftBoxRewardReference(Ladder const& ladder);
// 0 for the lowest box, -1 for one that is not there.
int GetIndexOfBoxWithinRewardTiers(std::string const& boxReference, Ladder const& ladder);

int GetSoftCurrencyRewardFromTierProgress(int tierIndex, Ladder const& ladder);
int GetTopSoftCurrencyReward(Ladder const& ladder);

}
