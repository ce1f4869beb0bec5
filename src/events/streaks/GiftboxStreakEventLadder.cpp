/*
 * Joins the recorded progress of a player with the tiers of his current segment. ForPlayer is the
 * way in and refuses data that gives no ladder; the constructor then builds the tiers, fits the
 * progress to them and settles the premium track. From there on both tier indexes stay within the
 * ladder, which lets other code index the tiers directly.
 */
#include "events/streaks/GiftboxStreakEventLadder.h"

#include "core/collections/ListExtensions.h"
#include "events/streaks/GiftBoxStreakReports.h"
#include "shop/records/Purchase.h"

std::optional<GiftboxStreakEventLadder> GiftboxStreakEventLadder::ForPlayer() {
    auto const progress = Model::PlayerGiftboxStreakEventProgressStore::LastRecorded();
    if (!progress) return std::nullopt;
    auto const segment = GiftboxStreakEvents::PlayerCurrentSegment(*progress->AssociatedGiftBoxStreakEvent);
    // At least one tier is needed, or the upper bound of the clamps, TierCount() - 1, would fall
    // below zero.
    if (!segment || segment->TierCount < 1) return std::nullopt;
    return GiftboxStreakEventLadder(*progress, segment);
}

GiftboxStreakEventLadder::GiftboxStreakEventLadder(Model::PlayerGiftboxStreakEventProgress const& progress,
                                                   GiftBoxStreakEventSegmentStore::Row playersSegment)
    : player(progress)
    , segment(std::move(playersSegment)) {
    for (int index = 0; index < segment->TierCount; ++index) {
        // A tier without a row still gets an entry with no prizes, so the position in the list
        // equals the tier index.
        auto const row = std::ranges::find(segment->Rewards, index, &Model::GiftBoxStreakEventRewards::TierIndex);
        tiers.push_back(row == segment->Rewards.end() ? Tier{index} : Tier{index, row->Rewards, row->PremiumRewards});
    }
    // The player may have stood on the longer ladder of another tier of players.
    if (player.CurrentTierIndex >= TierCount())
        QuizoraLogger::GiftboxStreakEventCurrentTierIndexOutOfBounds(player, *segment);
    // Clamped only after the report above, which needs the recorded value: index 7 on a ladder of
    // 5 tiers becomes 4.
    player.CurrentTierIndex = std::clamp(player.CurrentTierIndex, 0, TierCount() - 1);
    player.HighestReachedTierIndex = std::clamp(player.HighestReachedTierIndex, 0, TierCount() - 1);
    SetUpPremiumTrack();
}

// Whoever has the pass keeps it when the event no longer offers it.
void GiftboxStreakEventLadder::SetUpPremiumTrack() {
    auto const forGems = PurchaseStore::Get(segment->PremiumTrackHardCurrencyPurchaseReference);
    auto const forMoney = PurchaseStore::Get(segment->PremiumTrackRealMoneyPurchaseReference);
    // Both purchases must exist, although only one of them is offered in the end.
    hasValidPremiumTrack = forGems && forMoney && ListExtensions::All(segment->Rewards, [](auto const& row) {
                               return row.PremiumRewards.has_value();
                           });
    if (hasValidPremiumTrack && (Event().PremiumTrackEnabled || player.PremiumTrackUnlocked))
        PremiumTrackPurchase = Event().PremiumTrackUnlockedWithIap ? forMoney : forGems;
}

// The highest tier does not fall with the current one: after MoveTo(0) from tier 4, the current is
// 0 and the highest stays 4. Later grants depend on this.
void GiftboxStreakEventLadder::MoveTo(int tier) {
    player.CurrentTierIndex = std::clamp(tier, 0, TierCount() - 1);
    player.HighestReachedTierIndex = std::max(player.HighestReachedTierIndex, player.CurrentTierIndex);
}

int GiftboxStreakEventLadder::HardCurrencyCostToSaveStreakAt(int tier) const {
    // Multiplied in 64 bits and only then brought into the range of int. A base of 10 and 5 per
    // tier make 25 at tier 3.
    return Clamped<int>(segment->BaseCostToSaveStreak + std::int64_t{tier} * segment->CostPerTierToSaveStreak);
}

std::vector<Model::ItemAmountWithData> GiftboxStreakEventLadder::ClaimablePremiumRewards() const {
    std::vector<Model::ItemAmountWithData> rewards;
    for (int tier = player.HighestReachedTierIndex; tier >= 0; --tier)
        if (auto const& reward = tiers[tier].PremiumReward) rewards.push_back(*reward);
    return rewards;
}
