/*
 * Turns the state of a capsule machine and the chosen bet into plain data for the screen.
 * Construct first resolves the bet index to a tier and passes that one tier to the prices, the
 * capsules and the final reward, so that all of them speak of the same bet. The machine's visual
 * style then decides which capsules are listed, how the list of remaining items is grouped, and
 * whether odds appear. The machine is read through const references throughout, and pulling or
 * claiming is left to the puller.
 */
#include "events/capsules/VedodovurMachineViewModel.h"

#include "core/collections/ListExtensions.h"
#include "rewards/ItemNames.h"

namespace VedodovurMachineViewModelFactory {

namespace {

using Visuals = Model::VedodovurMachineVisuals;
using Section = VedodovurSeeAllViewSectionData;

Visuals const& StyleOf(VedodovurMachinePuller const& logic) { return logic.MachineModel().VisualStyle; }

// Returns a list of its own, so sorting and cutting it leave the machine's pool as it was. Claimed
// capsules can be among them; GetCapsulesToVisualize marks those.
std::vector<Model::GiftBoxItem> FeaturedCapsules(VedodovurMachinePuller const& logic) {
    auto const& all = logic.AllCapsulesInPool();
    switch (StyleOf(logic).RewardsListVisualStyle) {
    case Visuals::RewardsVisualStyle::Featured:
        return ListExtensions::Filter(all, &Model::GiftBoxItem::FeatureInVedodovurMachine);
    case Visuals::RewardsVisualStyle::Rarity: {
        // A lower weight means a rarer capsule, so ascending order puts the rarest first.
        auto rarestFirst = ListExtensions::OrderedBy(all, &Model::GiftBoxItem::Weight);
        // At least one capsule is shown, even if the style says zero. The limit is applied before
        // the cast, as a negative number would otherwise become a huge unsigned one.
        auto const shown = static_cast<std::size_t>(std::max(StyleOf(logic).NumRewardsToShowForRarityVisualStyle, 1));
        // Without the limit, resize would pad a small pool with blank capsules. If 5 are to be
        // shown, a pool of 12 is cut to 5 and a pool of 3 stays at 3.
        rarestFirst.resize(std::min(shown, rarestFirst.size()));
        return rarestFirst;
    }
    default: return all;
    }
}

// How many capsules hold one of these items, and how likely one of them is.
VedodovurMachinePuller::OddsAndNumLeft Together(VedodovurMachinePuller const& logic,
                                                std::vector<std::string> const& items) {
    VedodovurMachinePuller::OddsAndNumLeft sum;
    for (auto const& item : items) {
        auto const& one = logic.OddsAndNumLeftForItem(item);
        // Odds can be added because one pull opens one capsule. Items with odds of 0.10 and 0.05,
        // with 2 and 1 left, give 0.15 and 3 together.
        sum.Odds += one.Odds;
        sum.NumLeft += one.NumLeft;
    }
    return sum;
}

// Builds the section of one item type from what is still in the machine. The sort type picks one
// of three forms: totals without rows, a row for each item, or a row for each rarity.
Section SectionOf(VedodovurMachinePuller const& logic, Model::Item::Types type) {
    // Totals and rows both pass their odds through here, so a style that hides odds hides them
    // everywhere in the section.
    auto const odds = [&](float value) {
        return StyleOf(logic).SeeAllViewShowOdds ? std::optional(value) : std::nullopt;
    };
    // OrderedBy sorts upwards, so the index is negated to bring the highest rarity to the front:
    // 1, 3, 2 become -1, -3, -2 and come out as 3, 2, 1. The second argument says how to find the
    // rarity of an entry, so that item names and bare rarities can share this.
    auto const rarestFirst = [](auto const& list, auto rarityOf) {
        return ListExtensions::OrderedBy(
            list, [&](auto const& entry) { return -EnumExtensions::SortingIndex(rarityOf(entry)); });
    };
    Section section{.HeaderTitle = EnumExtensions::DisplayStringPlural(type)};
    auto const items = logic.RemainingItemsOfType(type);
    switch (StyleOf(logic).SeeAllViewSortType) {
    case Visuals::SeeAllSortType::ItemTypes: {
        auto const all = Together(logic, items);
        section.TotalNumLeft = all.NumLeft;
        section.TotalOdds = odds(all.Odds);
        break;
    }
    case Visuals::SeeAllSortType::AllItemsByType:
        // Each remaining item needs a row in ItemStore, which supplies both its rarity and its
        // name.
        for (auto const& item : rarestFirst(items, [](auto const& name) { return ItemStore::Get(name)->Rarity; })) {
            auto const& one = logic.OddsAndNumLeftForItem(item);
            section.Rows.push_back({ItemNameHelper::GetItemName(*ItemStore::Get(item)), one.NumLeft, odds(one.Odds)});
        }
        break;
    // Sort type None does not come this far, because GetSeeAllViewData returns before any section
    // is built.
    default:
        for (auto const rarity : rarestFirst(logic.RaritiesOfRemainingItems(type), std::identity())) {
            // The row adds up all items of this type and rarity, however many different ones there
            // are.
            auto const all = Together(logic, logic.RemainingItemsOfTypeAndRarity(type, rarity));
            section.Rows.push_back({EnumExtensions::DisplayString(rarity), all.NumLeft, odds(all.Odds)});
        }
    }
    return section;
}

}

VedodovurMachineViewModel Construct(VedodovurMachinePuller const& logic, int scalingIndex,
                                    Eligibility eligibilityForBetScaling,
                                    std::vector<VedodovurFinalizedBetTier> const& availableBets,
                                    std::optional<int> currentBetIndex, int betScalingUnlockLevel) {
    auto const bet = GetCurrentBetByIndex(eligibilityForBetScaling, availableBets, currentBetIndex);
    VedodovurMachineViewModel model;
    // An empty machine has no next pull to price, so both costs stay unset.
    if (logic.HasItemsLeftInMachine()) {
        model.Cost = logic.CostForNextPull(bet);
        model.BaseCost = logic.BaseCostForNextPull(bet);
    }
    model.NumCapsulesRemaining = logic.NumCapsulesRemaining();
    model.NumCapsulesTotal = logic.NumCapsulesTotal();
    model.CapsulesToVisualize = GetCapsulesToVisualize(logic, bet, scalingIndex);
    model.AllRemainingItemsInMachine = GetRemainingItemsInMachine(logic, bet, scalingIndex);
    model.MachineCompleteReward = GetMachineCompleteRewardViewData(logic, bet);
    model.SeeAllViewData = GetSeeAllViewData(logic);
    model.HasDiscount = logic.HasDiscount();
    model.DiscountPercent = logic.CurrentDiscount();
    model.BetScalingEligibility = eligibilityForBetScaling;
    model.Bets = availableBets;
    model.CurrentBet = bet;
    model.BetScalingUnlockLevel = betScalingUnlockLevel;
    return model;
}

// Gives no bet when scaling is disabled, when no index is given, or when no available tier has
// that index. Callers go on with the empty bet; it is not an error.
VedodovurCurrentBet GetCurrentBetByIndex(Eligibility eligibility,
                                         std::vector<VedodovurFinalizedBetTier> const& availableBets,
                                         std::optional<int> currentBetIndex) {
    if (eligibility == Eligibility::Disabled || !currentBetIndex) return std::nullopt;
    // Looks for the tier's own BetIndex, not its position in the list. With tiers 0 and 2
    // available, index 2 finds the second entry and index 1 finds nothing. cmp_equal compares the
    // true values even if one side is unsigned, so -1 cannot match a large index.
    for (auto const& bet : availableBets)
        if (std::cmp_equal(bet.BetIndex, *currentBetIndex)) return bet;
    return std::nullopt;
}

std::vector<VedodovurCapsuleViewData> GetCapsulesToVisualize(VedodovurMachinePuller const& logic,
                                                             VedodovurCurrentBet const& currentBet, int scalingIndex) {
    std::vector<VedodovurCapsuleViewData> listed;
    for (auto const& capsule : FeaturedCapsules(logic)) {
        // For a claimed capsule this is what the player received; for the others it is what the
        // present bet would give.
        auto const item = logic.GetItemThatPlayerGotFromOrWillGetFromCapsule(capsule, currentBet, scalingIndex);
        listed.push_back({capsule.Reference, item, logic.IsCapsuleClaimed(capsule), ShouldHighlightItem(logic, item)});
    }
    // The partition is stable, so both groups keep their order: with A and C claimed, A, B, C, D
    // becomes B, D, A, C.
    if (StyleOf(logic).DisplayEarnedItemsAtEndOfList)
        std::ranges::stable_partition(listed, [](auto const& entry) { return !entry.Claimed; });
    return listed;
}

std::vector<VedodovurCapsuleViewData> GetRemainingItemsInMachine(VedodovurMachinePuller const& logic,
                                                                 VedodovurCurrentBet const& currentBet,
                                                                 int scalingIndex) {
    std::vector<VedodovurCapsuleViewData> remaining;
    // Goes through remaining capsules only, so Claimed is false for each entry. Unlike
    // GetCapsulesToVisualize, it takes no notice of the style's selection.
    for (auto const& [capsule, item] : logic.GetAllRemainingItemsInMachineByCapsule(scalingIndex, currentBet))
        remaining.push_back({capsule, item, false, ShouldHighlightItem(logic, item)});
    return remaining;
}

// What was paid stays on show, whatever the bet is now.
std::optional<VedodovurCapsuleViewData> GetMachineCompleteRewardViewData(VedodovurMachinePuller const& logic,
                                                                         VedodovurCurrentBet const& currentBet) {
    // Has to be asked before GetMachineCompleteReward, which works from the present bet and not
    // from the one that was paid for. The capsule reference stays empty because the reward comes
    // from no capsule.
    if (auto const& paid = logic.PlayerMachine()->State().MachineCompleteClaimedReward)
        return VedodovurCapsuleViewData{"", paid->Reward(), true, false};
    auto const reward = logic.GetMachineCompleteReward(currentBet);
    if (!reward) return std::nullopt;
    return VedodovurCapsuleViewData{"", *reward, false, false};
}

std::optional<std::vector<Section>> GetSeeAllViewData(VedodovurMachinePuller const& logic) {
    auto const& style = StyleOf(logic);
    // No value means that there is no such view at all. An enabled view of an empty machine gives
    // a list without sections instead.
    if (!style.SeeAllViewEnabled || style.SeeAllViewSortType == Visuals::SeeAllSortType::None) return std::nullopt;
    return ListExtensions::Map(logic.RemainingItemTypes(),
                               [&](Model::Item::Types type) { return SectionOf(logic, type); });
}

bool ShouldHighlightItem(VedodovurMachinePuller const& logic, Model::ItemAmountWithData const& item) {
    auto const row = ItemStore::Get(item.ItemReference);
    // An item without a row is not highlighted. Rarities are compared by sorting index, and the
    // minimum itself counts: if it has index 3, items at 3 and 4 are highlighted and one at 2 is
    // not.
    return row && EnumExtensions::SortingIndex(row->Rarity) >=
                      EnumExtensions::SortingIndex(StyleOf(logic).HighlightedRewardsMinRarity);
}

}
