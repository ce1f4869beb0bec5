// A stamp card in the player's hands. Its time runs from the first stamp. It is a value: change it, then write it to
// the store.
#pragma once
#include "core/time/DateTime.h"
#include "rewards/TransactionData.h"
#include "rewards/tracks/PlayerRewardTrack.h"
#include "shop/records/StampCard.h"

namespace Model {

struct Purchase;

struct PlayerStampCard {
    StampCardOrderStore::Row StampCardOrder;
    StampCardStore::Row StampCard;
    DateTime CardStartDate;
    std::uint32_t GenerationIndex = 0;
    PlayerRewardTrack Rewards;
    std::uint32_t RealMoneySpent = 0; // what older versions counted; a card that has some goes on with it
    std::uint32_t HardCurrencyEquivalentEarnedFromEligiblePurchases = 0;
    DateTime CardEndDate = DateTime::MaxValue();

    bool IsActive() const;
    bool IsExpiring() const { return CardEndDate != DateTime::MaxValue(); }
    bool IsExpired() const;
    bool Accepts(Purchase const& purchase) const { return IsActive() && StampCard->IsEligiblePurchase(purchase); }

    // A share of what was bought, which a milestone without items pays.
    void AddIAPToPurchaseTracking(Purchase const& purchase);
    bool UsingObsoleteRealMoneyRewardCalcMethod() const { return RealMoneySpent != 0; }
    ItemAmountWithData HardCurrencyRewardFromPurchases() const;

    std::vector<ItemAmountWithData> StampCardReplacedReward(RewardTrackMilestone const& milestone) const;
    std::vector<std::pair<RewardTrackMilestone, ItemAmountWithData>> UnclaimedStampCardReplacedRewards() const;

    // With the facts that every report of a card has. The type is "credit" or "debit".
    TransactionData LoggingData(std::string eventName, std::string source, std::string type) const;
};

}
