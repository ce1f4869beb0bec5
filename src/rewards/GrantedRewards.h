// What a grant gave: the amounts themselves, and what came out of gift boxes and random cards on the way. Reward
// screens count it up piece by piece while the player has it all already.
#pragma once
#include "rewards/ItemsToGrant.h"

namespace Model {

struct GiftBoxStreakBonus;

struct GrantedItems {
    GrantedItems() = default;
    explicit GrantedItems(ItemAmounts baseAmounts, std::vector<BonusItemAmount> bonuses = {})
        : BaseItemAmounts(std::move(baseAmounts))
        , BonusItemAmounts(std::move(bonuses)) {}

    ItemAmounts BaseItemAmounts;
    std::vector<BonusItemAmount> BonusItemAmounts;
    // Cards that the same gift box could have held; the player may buy one of them.
    std::vector<ItemsToGrant> PotentialExtraGiftBoxCards;

    ItemAmounts Total() const;
    bool IsEmpty() const { return BaseItemAmounts.empty() && BonusItemAmounts.empty(); }
    int GetTotalAmount(std::string_view itemReference) const { return Total().Amount(itemReference); }
    ItemAmount GetTotalItemAmount(std::string const& itemReference) const {
        return {itemReference, GetTotalAmount(itemReference)};
    }
    int GetTotalAmountOfItemDueToBonus(std::string_view itemReference,
                                       std::optional<BonusItemReason> reason = std::nullopt) const {
        return AmountDueToBonus(BonusItemAmounts, itemReference, reason);
    }
    // None past the end.
    std::optional<ItemAmount> GetBaseItemAmount(std::size_t index) const;
    std::vector<std::string> GetCosmeticItems() const { return BaseItemAmounts.ByType(Item::Types::Cosmetic); }
};

}

// For each kind of box or random card, what every single one held.
class GiftBoxRewards : public OrderedMap<std::string, std::vector<Model::GrantedItems>> {
public:
    void AddRewards(std::string const& reference, std::vector<Model::GrantedItems> const& rewards);
    void AddRewards(GiftBoxRewards const& others);
    // Take out what was added last of a kind, or of the first kind. A kind leaves with its last entry.
    std::optional<Model::GrantedItems> PopNextAtReference(std::string const& reference);
    std::optional<Model::GrantedItems> PopNext();
    // Fewer when there are no more.
    std::vector<Model::GrantedItems> PopMultipleAtReference(std::string const& reference, int count);
    Model::ItemAmounts Total() const;
};

class GrantedRewards {
public:
    GrantedRewards() = default;
    explicit GrantedRewards(Model::ItemAmounts baseAmounts)
        : GrantedItems(std::move(baseAmounts)) {}

    Model::GrantedItems GrantedItems;
    ::GiftBoxRewards RandomCardRewards;
    ::GiftBoxRewards GiftBoxRewards;
    std::shared_ptr<Model::GiftBoxStreakBonus const> GiftBoxStreakBonus;

    // With everything that came out of boxes and cards.
    Model::ItemAmounts AllItemsGranted() const;
    bool IsEmpty() const { return GrantedItems.IsEmpty() && GiftBoxRewards.empty() && RandomCardRewards.empty(); }

    // Adds the base amounts, boxes and cards of another grant; its bonuses are for the caller to add.
    void Append(GrantedRewards const& other);
    // The same rewards, with nothing of them counted up yet.
    static GrantedRewards GetDeepCopyOf(GrantedRewards const& rewards);
    // The boxes and cards, and the base amounts of all other types.
    GrantedRewards Without(Model::Item::Types type) const;

    // What was counted up on screen. A copy counts on from the same place, and so does whoever inherits.
    void SetFutureItemsToBeAnimated(Model::ItemAmounts grantedLater) { future = std::move(grantedLater); }
    void PrepareForAnimations() { Tracker(); }
    void InheritAnimatedRewardsTracker(GrantedRewards& other) { tracker = other.Tracker(); }
    bool SharesTrackerWith(GrantedRewards const& other) const { return tracker && tracker == other.tracker; }
    int GetLeftToAnimate(std::string_view itemReference);
    void RecordAnimated(std::string const& itemReference, int amount);

private:
    struct AnimatedRewardsTracker {
        Model::ItemAmounts ToAnimate;
        Model::ItemAmounts Animated;
    };
    std::shared_ptr<AnimatedRewardsTracker> const& Tracker();

    std::shared_ptr<AnimatedRewardsTracker> tracker;
    Model::ItemAmounts future;
};
