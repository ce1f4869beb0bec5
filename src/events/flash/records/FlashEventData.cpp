/*
 * Decides which items, gift boxes and experts an event touches, and how much waiting time it takes
 * off. For bonus drops the checks build on each other: the item test serves the box test, which
 * serves the searches over stages and boxes. Results are not cached, so those searches go through
 * the stores on each call.
 */
#include "events/flash/records/FlashEventData.h"

#include "core/collections/ListExtensions.h"
#include "events/giftboxes/records/GiftBox.h"
#include "lobby/experts/records/Expert.h"
#include "lobby/stages/records/Stage.h"

namespace Model {

bool FlashEventDataBonusDrop::AffectsItem(Item const& item) const {
    // A given reference wins, and the type is then ignored.
    return ItemSpecifiedByReference() ? item.Reference == RewardReference : item.Type == RewardType;
}

bool FlashEventDataBonusDrop::AffectsGiftBox(GiftBox const* box) const {
    // Null is accepted because AffectsAtLeastOneStageReward passes on its lookup result unchecked.
    if (!box || !ListExtensions::Contains(WhitelistedGiftBoxReferences, box->Reference)) return false;
    return nullptr != GiftBoxItemStore::Find([&](GiftBoxItem const& card) {
               // Cards belong to a box through its item pool; a card from another pool, or one
               // whose reward is not found, does not match.
               auto const item = card.Id == box->ItemPoolId ? ItemStore::Get(card.Reward) : nullptr;
               return item && AffectsItem(*item);
           });
}

bool FlashEventDataBonusDrop::AffectsAtLeastOneStageReward() const {
    for (auto const& stage : StageStore::All())
        for (auto const& tier : stage->RewardTiers)
            if (AffectsGiftBox(GiftBoxStore::Get(tier.GiftBoxReference).get())) return true;
    return false;
}

std::vector<GiftBoxStore::Row> FlashEventDataBonusDrop::AffectedGiftBoxes() const {
    return GiftBoxStore::All([this](GiftBox const& box) { return AffectsGiftBox(&box); });
}

std::vector<GiftBoxStore::Row> FlashEventDataBonusDrop::AffectedShopGiftBoxes() const {
    return GiftBoxStore::All([this](GiftBox const& box) { return box.ShowInStore && AffectsGiftBox(&box); });
}

bool FlashEventDataSpeedUp::AffectsGiftBox(GiftBox const* box) const {
    return box && std::ranges::any_of(
                      AffectedItems, [&](auto const& affected) { return affected.GiftBoxReference == box->Reference; });
}

bool FlashEventDataSpeedUp::AffectsExpert(Expert const& expert) const {
    // An affected entry may name only a gift box and leave its expert reference empty. Asking the
    // store first keeps an expert without a known level table from matching such an entry.
    return ExpertLevelInfoStore::Contains(expert.LevelInfoReference) &&
           std::ranges::any_of(AffectedItems, [&](auto const& affected) {
               return affected.ExpertLevelInfoReference == expert.LevelInfoReference;
           });
}

TimeSpan FlashEventDataSpeedUp::GetTimeDiscount(TimeSpan fullDuration) const {
    // Returns the time to take off, not what remains: 25 percent of a count of 3600 gives 900.
    return TimeSpan(ToInteger<std::int64_t>(TimeReductionPercent / 100 * static_cast<float>(fullDuration.count())));
}

}
