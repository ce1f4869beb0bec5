/*
 * Adds up a grant before it is made. Total puts alternates in place first, so it depends on what
 * the player owns now; GetBaseAmount goes by the references as stated.
 */
#include "rewards/ItemsToGrant.h"

#include "core/numbers/Numbers.h"

namespace Model {

int AmountDueToBonus(std::vector<BonusItemAmount> const& bonuses, std::string_view itemReference,
                     std::optional<BonusItemReason> reason) {
    // Summed in 64 bits and clamped once at the end, so the order of the bonuses can't change the
    // result.
    std::int64_t sum = 0;
    for (auto const& bonus : bonuses)
        if (bonus.Item == itemReference && (!reason || bonus.Reason == *reason)) sum += bonus.Amount;
    return Clamped<int>(sum);
}

ItemAmounts ItemsToGrant::Total() const {
    ItemAmounts total;
    for (auto const& reward : BaseItemAmounts) total.Add(reward.ReplaceWithAltIfCannotEarnMore().ItemAmount());
    for (auto const& bonus : BonusItemAmounts) total.Add({bonus.Item, bonus.Amount});
    return total;
}

int ItemsToGrant::GetBaseAmount(std::string_view itemReference) const {
    std::int64_t sum = 0;
    for (auto const& reward : BaseItemAmounts)
        if (reward.ItemReference == itemReference) sum += reward.Amount();
    return Clamped<int>(sum);
}

}
