// The ladder of a streak event, as the player stands on it: a prize for each win in a row, and a second one for those
// who have the streak pass.
#pragma once
#include "events/streaks/PlayerGiftboxStreakEventProgress.h"

namespace Model {
struct Purchase;
}

struct GiftboxStreakEventLadderTier {
    int TierIndex = 0;
    std::optional<Model::ItemAmountWithData> Reward;
    std::optional<Model::ItemAmountWithData> PremiumReward;
};

class GiftboxStreakEventLadder {
public:
    using Tier = GiftboxStreakEventLadderTier;

    // None when the data has no ladder for the player. Whether the event still runs is not asked.
    static std::optional<GiftboxStreakEventLadder> ForPlayer();

    Model::PlayerGiftboxStreakEventProgress const& Player() const { return player; }
    Model::GiftBoxStreakEvent const& Event() const { return *player.AssociatedGiftBoxStreakEvent; }
    std::shared_ptr<LiveDynamicEvent> DynamicEvent() const { return GiftboxStreakEvents::DynamicEvent(Event()); }
    std::string const& SegmentReference() const { return segment->Reference; }

    std::vector<Tier> const& Tiers() const { return tiers; }
    int TierCount() const { return static_cast<int>(tiers.size()); }
    bool IsOnHighestTier() const { return player.CurrentTierIndex == TierCount() - 1; }
    void MoveTo(int tier);
    int HardCurrencyCostToSaveStreakAt(int tier) const;

    // The streak pass. It counts only when the data has a second prize for every tier, and both ways to buy it.
    bool EligibleForPremiumTrack() const { return PremiumTrackPurchase != nullptr; }
    bool PremiumTrackUnlocked() const { return hasValidPremiumTrack && player.PremiumTrackUnlocked; }
    bool EligibleForPremiumTrackPurchase() const { return EligibleForPremiumTrack() && !PremiumTrackUnlocked(); }
    void UnlockPremiumTrack() { player.PremiumTrackUnlocked = true; }
    std::shared_ptr<Model::Purchase const> PremiumTrackPurchase;
    // Of all tiers reached, the highest first.
    std::vector<Model::ItemAmountWithData> ClaimablePremiumRewards() const;

private:
    GiftboxStreakEventLadder(Model::PlayerGiftboxStreakEventProgress const& progress,
                             GiftBoxStreakEventSegmentStore::Row playersSegment);
    void SetUpPremiumTrack();

    Model::PlayerGiftboxStreakEventProgress player;
    GiftBoxStreakEventSegmentStore::Row segment;
    std::vector<Tier> tiers;
    bool hasValidPremiumTrack = false;
};
