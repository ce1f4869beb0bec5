/*
 * Splits the capsules of a reward pool into taken and left for one player, and works out from
 * those left which items may come and how likely each is. The order matters: FillFrom loads the
 * pool, PopulateClaimedCapsulesCaches splits it by the claims in the player's record, and
 * PopulateOddsCaches groups and weighs what remains. TakeOut moves one capsule across without a
 * new split, after which the odds must be worked out again. The lookups read these caches and do
 * not refresh them.
 */
#include "events/capsules/VedodovurMachineContents.h"

#include "core/collections/ListExtensions.h"
#include "rewards/RewardScaler.h"

namespace {

auto KeysOf(auto const& map) {
    return ListExtensions::Map(map, [](auto const& entry) { return entry.first; });
}

}

// Reads the stored claim, so the amount stays as recorded even if the coin scaling or the bet has
// changed since. The capsule must be claimed already; `at` raises otherwise.
VedodovurMachineContents::Reward VedodovurMachineContents::GetItemObtainedFromCapsule(Capsule const& capsule) const {
    return claimedRewardsByCapsule.at(capsule.Reference).Reward();
}

// The order of the steps counts: the alternative is put in first, so coins that replace a prize
// the player cannot earn more of are scaled too, and the bet acts last, on the scaled amount.
VedodovurMachineContents::Reward
VedodovurMachineContents::GetPredictedItemFromUnopenedCapsule(Model::VedodovurMachineRewards const& rewards,
                                                              Capsule const& capsule,
                                                              VedodovurCurrentBet const& currentBet, int scalingIndex) {
    Reward reward(capsule.Reward, capsule.Min);
    reward.AmountMultiplierReference = capsule.AmountMultiplierReference;
    reward.AlternateRewardReference = capsule.AlternateRewardReference;
    reward = reward.ReplaceWithAltIfCannotEarnMore();
    if (reward.ItemReference == ItemStore::SOFT_CURRENCY)
        reward = reward.WithNewAmount(RewardScaler::ScaleSoftCurrencyForGiftBox(reward.Amount(), scalingIndex,
                                                                                rewards.RewardSoftCurrencyScalingMod));
    return currentBet ? currentBet->BetTierModel->ScaleReward(reward, false) : reward;
}

VedodovurMachineContents::Reward VedodovurMachineContents::GetItemThatPlayerGotFromOrWillGetFromCapsule(
    Capsule const& capsule, VedodovurCurrentBet const& currentBet, int scalingIndex) const {
    if (IsCapsuleClaimed(capsule)) return GetItemObtainedFromCapsule(capsule);
    return GetPredictedItemFromUnopenedCapsule(*machineRewards, capsule, currentBet, scalingIndex);
}

OrderedMap<std::string, VedodovurMachineContents::Reward>
VedodovurMachineContents::GetAllRemainingItemsInMachineByCapsule(int scalingIndex,
                                                                 VedodovurCurrentBet const& currentBet) const {
    OrderedMap<std::string, Reward> items;
    for (auto const& capsule : remainingCapsules)
        items[capsule.Reference] = GetItemThatPlayerGotFromOrWillGetFromCapsule(capsule, currentBet, scalingIndex);
    return items;
}

std::vector<Model::Item::Types> VedodovurMachineContents::RemainingItemTypes() const {
    return KeysOf(remainingItemsByRarityByType);
}

std::vector<Model::Item::Rarities> VedodovurMachineContents::RaritiesOfRemainingItems(Model::Item::Types type) const {
    return KeysOf(remainingItemsByRarityByType.at(type));
}

std::vector<std::string> const&
VedodovurMachineContents::RemainingItemsOfTypeAndRarity(Model::Item::Types type, Model::Item::Rarities rarity) const {
    return remainingItemsByRarityByType.at(type).at(rarity);
}

std::vector<std::string> VedodovurMachineContents::RemainingItemsOfType(Model::Item::Types type) const {
    return ListExtensions::Flatten(
        ListExtensions::Map(remainingItemsByRarityByType.at(type), [](auto const& entry) { return entry.second; }));
}

VedodovurMachineContents::OddsAndNumLeft const&
VedodovurMachineContents::OddsAndNumLeftForItem(std::string const& itemReference) const {
    return oddsByRemainingItem.at(itemReference);
}

// Names an item once however many capsules hold it, and leaves out items that ItemStore does not
// know.
VedodovurMachineContents::ItemsByRarityByType
VedodovurMachineContents::GetItemsByRarityByType(std::vector<Reward> const& items) {
    ItemsByRarityByType grouped;
    std::unordered_set<std::string> seen;
    for (auto const& reward : items) {
        auto const item = ItemStore::Get(reward.ItemReference);
        if (item && seen.insert(item->Reference).second) grouped[item->Type][item->Rarity].push_back(item->Reference);
    }
    return grouped;
}

// Two capsules of item A with weight 1 each and one of item B with weight 2 make a total of 4: A
// gets odds of 0.5 with two left, B 0.5 with one. An empty list divides nothing.
VedodovurMachineContents::OddsByItem
VedodovurMachineContents::GetOddsByItem(std::vector<ItemAndWeight> const& entries) {
    OddsByItem odds;
    float total = 0;
    for (auto const& [item, weight] : entries) {
        auto& sum = odds[item.ItemReference];
        sum.Odds += weight;
        ++sum.NumLeft;
        total += weight;
    }
    for (auto&& [item, sum] : odds) sum.Odds /= total;
    return odds;
}

void VedodovurMachineContents::FillFrom(std::shared_ptr<Model::VedodovurMachineRewards const> rewards) {
    machineRewards = std::move(rewards);
    allCapsulesInPool = machineRewards->GetAllGiftBoxItemsInPool();
}

// Both lists are emptied first, so this can run again after the claims have changed. A claim on a
// capsule outside the pool is ignored, and where several name one capsule the first counts.
void VedodovurMachineContents::PopulateClaimedCapsulesCaches(PlayerVedodovurMachine const& playerMachine) {
    remainingCapsules.clear();
    claimedRewardsByCapsule.clear();
    for (auto const& capsule : allCapsulesInPool) {
        auto const& claims = playerMachine.State().ClaimedRewards;
        auto const claim =
            std::ranges::find(claims, capsule.Reference, &PlayerVedodovurClaimedReward::GiftBoxItemReference);
        if (claim == claims.end())
            remainingCapsules.push_back(capsule);
        else
            claimedRewardsByCapsule[capsule.Reference] = *claim;
    }
}

void VedodovurMachineContents::PopulateOddsCaches(int scalingIndex) {
    std::vector<Reward> items;
    std::vector<ItemAndWeight> weights;
    for (auto const& capsule : remainingCapsules) {
        // No bet is passed, because the caches keep references, odds and counts but no amounts.
        // The alternative is already in place here, so two capsules that fall back to the same
        // item add up under it.
        items.push_back(GetPredictedItemFromUnopenedCapsule(*machineRewards, capsule, std::nullopt, scalingIndex));
        weights.push_back({items.back(), capsule.Weight});
    }
    remainingItemsByRarityByType = GetItemsByRarityByType(items);
    oddsByRemainingItem = GetOddsByItem(weights);
}

// Leaves the odds as they were, so PopulateOddsCaches has to follow. The reference is read again
// after the erase; `capsule` must therefore not be an element of remainingCapsules itself.
void VedodovurMachineContents::TakeOut(Capsule const& capsule, PlayerVedodovurClaimedReward const& claim) {
    std::erase_if(remainingCapsules, [&](Capsule const& left) { return left.Reference == capsule.Reference; });
    claimedRewardsByCapsule[capsule.Reference] = claim;
}
