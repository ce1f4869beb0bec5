// What is in a capsule machine for this player: which capsules are taken and what they gave, which are left, and how
// likely each prize is to come next. The screen shows these odds, and the pull draws by them.
#pragma once
#include "events/capsules/PlayerVedodovurMachine.h"
#include "events/capsules/VedodovurMachineBetScaler.h"
#include "events/giftboxes/records/GiftBox.h"

class VedodovurMachineContents {
public:
    using Capsule = Model::GiftBoxItem;
    using Reward = Model::ItemAmountWithData;

    struct OddsAndNumLeft {
        float Odds = 0;  // of the next pull
        int NumLeft = 0; // capsules
    };
    struct ItemAndWeight {
        Reward Item;
        float Weight = 0;
    };
    using ItemsByRarity = OrderedMap<Model::Item::Rarities, std::vector<std::string>>;
    using ItemsByRarityByType = OrderedMap<Model::Item::Types, ItemsByRarity>;
    using OddsByItem = OrderedMap<std::string, OddsAndNumLeft>;

    // All capsules, taken or not.
    std::vector<Capsule> const& AllCapsulesInPool() const { return allCapsulesInPool; }
    int NumCapsulesTotal() const { return static_cast<int>(allCapsulesInPool.size()); }
    int NumCapsulesRemaining() const { return static_cast<int>(remainingCapsules.size()); }
    bool HasItemsLeftInMachine() const { return !remainingCapsules.empty(); }
    bool IsCapsuleClaimed(Capsule const& capsule) const { return claimedRewardsByCapsule.contains(capsule.Reference); }

    // What a capsule gave, or would give now. The amount of coins grows with the player's `scalingIndex`.
    Reward GetItemObtainedFromCapsule(Capsule const& capsule) const;
    static Reward GetPredictedItemFromUnopenedCapsule(Model::VedodovurMachineRewards const& rewards,
                                                      Capsule const& capsule, VedodovurCurrentBet const& currentBet,
                                                      int scalingIndex);
    Reward GetItemThatPlayerGotFromOrWillGetFromCapsule(Capsule const& capsule, VedodovurCurrentBet const& currentBet,
                                                        int scalingIndex) const;
    // By the capsule's reference.
    OrderedMap<std::string, Reward> GetAllRemainingItemsInMachineByCapsule(int scalingIndex,
                                                                           VedodovurCurrentBet const& currentBet) const;

    // What is left, by item. Ask only for what these lists name; anything else raises KeyNotFound.
    std::vector<Model::Item::Types> RemainingItemTypes() const;
    std::vector<Model::Item::Rarities> RaritiesOfRemainingItems(Model::Item::Types type) const;
    std::vector<std::string> const& RemainingItemsOfTypeAndRarity(Model::Item::Types type,
                                                                  Model::Item::Rarities rarity) const;
    std::vector<std::string> RemainingItemsOfType(Model::Item::Types type) const;
    OddsAndNumLeft const& OddsAndNumLeftForItem(std::string const& itemReference) const;

    static ItemsByRarityByType GetItemsByRarityByType(std::vector<Reward> const& items);
    static OddsByItem GetOddsByItem(std::vector<ItemAndWeight> const& entries);

protected:
    void FillFrom(std::shared_ptr<Model::VedodovurMachineRewards const> rewards);
    void PopulateClaimedCapsulesCaches(PlayerVedodovurMachine const& playerMachine);
    void PopulateOddsCaches(int scalingIndex);
    void TakeOut(Capsule const& capsule, PlayerVedodovurClaimedReward const& claim);

    std::shared_ptr<Model::VedodovurMachineRewards const> machineRewards;
    std::vector<Capsule> remainingCapsules;

private:
    std::vector<Capsule> allCapsulesInPool;
    OrderedMap<std::string, PlayerVedodovurClaimedReward> claimedRewardsByCapsule;
    ItemsByRarityByType remainingItemsByRarityByType;
    OddsByItem oddsByRemainingItem;
};
