/*
 * Swaps a reward that is of no use to the player for another, one step at a time. CanEarnMoreOf
 * turns down only cosmetics that he owns; InPlaceOf takes a single step, and
 * ReplaceWithAltIfCannotEarnMore repeats it until a reward passes. The answer follows the
 * quantities at the time of the call, so it can differ once the reward has been granted.
 */
#include "rewards/AltRewardHelper.h"

#include "core/chance/Random.h"
#include "events/giftboxes/GiftBoxHelper.h"
#include "rewards/PlayerItemStore.h"
#include "rewards/records/AlternateReward.h"
#include "rewards/records/Item.h"
#include "services/authentication/QzoAuthService.h"

using Model::ItemAmountWithData;

namespace {

// A reward is shown in many places before it is granted, and all must name the same amount: so the draw is seeded with
// the player and with what is replaced.
ItemAmountWithData AlternateOf(ItemAmountWithData const& replaced, Model::AlternateReward const& row) {
    ItemAmountWithData alternate = row.Alternate;
    if (row.ShouldUseRange()) {
        // A maximum below the minimum counts as a range of one value: 10 to 15 asks for Next(6),
        // 10 to 7 for Next(1).
        int const extra = std::max(0, row.OverrideMaxValue - row.OverrideMinValue);
        Random chance(GiftBoxHelper::SeedOf(QzoAuthService::Instance().UserId() + replaced.ItemReference));
        alternate.BaseAmount = row.OverrideMinValue + chance.Next(extra + 1);
    }
    return alternate;
}

// The default row's alternate is taken with its stated amount, without a draw. If that row is
// missing too, the reward comes back unchanged.
ItemAmountWithData LastResort(ItemAmountWithData const& reward) {
    auto const row = AlternateRewardStore::Get(AlternateRewardStore::DEFAULT);
    return row ? row->Alternate : reward;
}

}

bool AltRewardHelper::CanEarnMoreOf(ItemAmountWithData const& reward) {
    return ItemStore::TypeOf(reward.ItemReference) != Model::Item::Types::Cosmetic ||
           PlayerItemStore::GetQuantity(reward.ItemReference) == 0;
}

ItemAmountWithData AltRewardHelper::InPlaceOf(ItemAmountWithData const& reward) {
    auto const next = AlternateRewardStore::Get(reward.AlternateRewardReference);
    return next ? AlternateOf(reward, *next) : LastResort(reward);
}

ItemAmountWithData AltRewardHelper::ReplaceWithAltIfCannotEarnMore(ItemAmountWithData reward) {
    for (int depth = 0; !CanEarnMoreOf(reward); ++depth) {
        // Alternates that lead back to each other would keep the loop going forever; after ten
        // replacements the last resort ends it.
        if (depth == MAX_DEPTH) return LastResort(reward);
        reward = InPlaceOf(reward);
    }
    return reward;
}
