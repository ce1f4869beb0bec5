/*
 * Works out what a stated reward amounts to and builds changed copies of it. Amount() applies the
 * named multiplier to the base amount, and equality, scaling and merging all start from that
 * result. Copies made through WithNewAmount carry a final amount without a multiplier, so nothing
 * is scaled twice. Item types come from ItemStore, and AltRewardHelper decides on replacements.
 */
#include "rewards/records/ItemAmountWithData.h"

#include "core/numbers/Numbers.h"
#include "data/settings/ABTests.h"
#include "events/EventService.h"
#include "events/giftboxes/records/GiftBox.h"
#include "rewards/AltRewardHelper.h"
#include "rewards/records/Item.h"
#include "rewards/records/ItemAmountMultiplier.h"

namespace Model {
namespace {

// Goes through float, which holds whole numbers exactly only up to 16,777,216; larger amounts may
// shift a little.
int Scaled(int amount, float factor) { return RoundToInt(static_cast<float>(amount) * factor); }

}

ItemAmount ItemAmount::operator*(float multiplier) const { return {ItemReference, Scaled(Amount, multiplier)}; }

bool ItemAmount::IsCurrency() const { return ItemStore::IsCurrency(ItemReference); }

int ItemAmount::CardDisplayAmount() const {
    using enum Item::Types;
    auto const type = ItemStore::TypeOf(ItemReference);
    // Three power-ups count as 3, but 500 coins as 1. An item missing from the catalogue has type
    // None and also counts as 1.
    return type == PowerUp || type == Expert || type == Cosmetic ? Amount : 1;
}

bool ItemAmountWithData::operator==(ItemAmountWithData const& other) const {
    // Compares the scaled amounts: base 10 with a factor of 2 equals base 20 without one, if the
    // rest agrees. GiftBoxForcedDrawReference doesn't count.
    return ItemReference == other.ItemReference && Amount() == other.Amount() &&
           AlternateRewardReference == other.AlternateRewardReference &&
           VipProductReferenceIfApplicable == other.VipProductReferenceIfApplicable;
}

int ItemAmountWithData::Amount() const {
    auto const multiplier = ItemAmountMultiplierStore::Get(AmountMultiplierReference);
    // Base 1 with a factor of 0.2 rounds to 0 and is lifted to 1. Without a multiplier the base
    // amount stands, even 0.
    return multiplier ? std::max(1, Scaled(BaseAmount, multiplier->Multiplier)) : BaseAmount;
}

bool ItemAmountWithData::IsCurrency() const { return ItemStore::IsCurrency(ItemReference); }

bool ItemAmountWithData::IsValid() const {
    switch (ItemStore::TypeOf(ItemReference)) {
    case Item::Types::CollectionPoint: return EventService::IsCollecting(ItemReference);
    case Item::Types::RandomCard:
        return RandomCardRewardPoolsStore::Find(
                   [&](RandomCardRewardPools const& pool) { return pool.ItemReference == ItemReference; }) != nullptr;
    default: return true;
    }
}

ItemAmountWithData ItemAmountWithData::WithNewAmount(int amount) const {
    ItemAmountWithData changed(ItemReference, amount);
    changed.VipProductReferenceIfApplicable = VipProductReferenceIfApplicable;
    return changed;
}

ItemAmountWithData ItemAmountWithData::WithScaledAmount(std::function<float(std::string const&)> const& scaleOf) const {
    return WithNewAmount(ToInteger<int>(scaleOf(ItemReference) * static_cast<float>(Amount())));
}

ItemAmountWithData ItemAmountWithData::ScaleRewardsForPurchase(float softCurrencyScale) const {
    constexpr float step = 500;
    if (ItemReference != ItemStore::SOFT_CURRENCY || !ABTests::IsActive(ABTests::SCALE_PURCHASE_SOFT_CURRENCY))
        return *this;
    // Example: 1300 at a scale of 1.5 is 1950, or 3.9 steps, which rounds to 4 steps and gives
    // 2000.
    return WithNewAmount(ToInteger<int>(std::round(static_cast<float>(Amount()) * softCurrencyScale / step) * step));
}

ItemAmountWithData ItemAmountWithData::ReplaceWithAltIfCannotEarnMore() const {
    return AltRewardHelper::ReplaceWithAltIfCannotEarnMore(*this);
}

std::vector<ItemAmountWithData>
ItemAmountWithData::CombineDuplicatesAndReplaceByAltIfNeeded(std::vector<ItemAmountWithData> const& rewards) {
    std::vector<ItemAmountWithData> combined;
    for (auto const& stated : rewards) {
        // Replace first, then compare: two different rewards may turn into the same alternate and
        // must still be merged.
        auto reward = stated.ReplaceWithAltIfCannotEarnMore();
        auto const same = std::ranges::find(combined, reward.ItemReference, &ItemAmountWithData::ItemReference);
        if (same != combined.end()) {
            // Summed in 64 bits and then clamped, so a large total can't overflow int.
            reward = same->WithNewAmount(Clamped<int>(std::int64_t{same->Amount()} + reward.Amount()));
            // The merged reward moves to the place of its latest duplicate: A, B, A becomes B, A.
            combined.erase(same);
        }
        combined.push_back(std::move(reward));
    }
    return combined;
}

}
