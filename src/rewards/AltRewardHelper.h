// Nobody gets a hat twice: a reward that the player can't earn more of is replaced by its alternate.
#pragma once
#include "rewards/records/ItemAmountWithData.h"

namespace AltRewardHelper {

inline constexpr int MAX_DEPTH = 10;

bool CanEarnMoreOf(Model::ItemAmountWithData const& reward);

// Its alternate, or the last resort.
Model::ItemAmountWithData InPlaceOf(Model::ItemAmountWithData const& reward);
// Follows the alternates until one is of use, up to the last resort.
Model::ItemAmountWithData ReplaceWithAltIfCannotEarnMore(Model::ItemAmountWithData reward);

}
