#include "rewards/AltRewardHelper.h"

#include "core/chance/Random.h"
#include "rewards/PlayerItemStore.h"
#include "rewards/records/AlternateReward.h"
#include "rewards/records/Item.h"

using Model::ItemAmountWithData;

namespace {

ItemAmountWithData AlternateOf(Model::AlternateReward const& row) {
    ItemAmountWithData alternate = row.Alternate;
    if (row.ShouldUseRange()) {
        int const extra = std::max(0, row.OverrideMaxValue - row.OverrideMinValue);
        alternate.BaseAmount = row.OverrideMinValue + EffectRand().Next(extra + 1);
    }
    return alternate;
}

}

bool AltRewardHelper::CanEarnMoreOf(ItemAmountWithData const& reward) {
    return ItemStore::TypeOf(reward.ItemReference) != Model::Item::Types::Cosmetic ||
           PlayerItemStore::GetQuantity(reward.ItemReference) == 0;
}

ItemAmountWithData AltRewardHelper::ReplaceWithAltIfCannotEarnMore(ItemAmountWithData reward) {
    for (int depth = 0; !CanEarnMoreOf(reward); ++depth) {
        auto const next = AlternateRewardStore::Get(reward.AlternateRewardReference);
        if (depth == MAX_DEPTH || !next) {
            auto const lastResort = AlternateRewardStore::Get(AlternateRewardStore::DEFAULT);
            return lastResort ? lastResort->Alternate : reward;
        }
        reward = AlternateOf(*next);
    }
    return reward;
}
