// Everything that the screen of a capsule machine shows, worked out from the machine at one moment. A pull, a claim or
// another bet makes it outdated.
#pragma once
#include "events/capsules/VedodovurMachinePuller.h"

// Filled by position in the view model's functions, so the order of the fields matters. Swapping
// the two flags would still compile and would show claimed capsules as highlighted ones.
struct VedodovurCapsuleViewData {
    std::string CapsuleReference;   // empty for the reward of an empty machine
    Model::ItemAmountWithData Item; // what it gave, or would give now
    bool Claimed = false;
    bool Highlighted = false; // rare enough for the golden look
};

// Stands for one item or for all items of one rarity, depending on the sort type. Filled by
// position as well, so keep the order of the fields.
struct VedodovurSeeAllViewRowData {
    std::string RowTitle;
    int NumLeft = 0;
    // None when the machine's style does not show odds.
    std::optional<float> Odds;
};

// One type of item.
struct VedodovurSeeAllViewSectionData {
    std::string HeaderTitle;
    // Set only when the view is sorted by item types; the other sort types put their numbers into
    // the rows.
    std::optional<int> TotalNumLeft;
    std::optional<float> TotalOdds;
    // Empty when the view is sorted by item types, as the totals then say it all. Otherwise the
    // highest rarity comes first.
    std::vector<VedodovurSeeAllViewRowData> Rows;
};

// Construct fills this in one go. It keeps no reference to the puller, so it does not follow later
// changes.
struct VedodovurMachineViewModel {
    using Eligibility = IVedodovurMachineBetScaler::Eligibility;

    // Of the next pull; none for an empty machine.
    std::optional<Model::ItemAmount> Cost;
    // Set and unset together with Cost.
    std::optional<Model::ItemAmount> BaseCost; // before the discount
    int NumCapsulesRemaining = 0;
    int NumCapsulesTotal = 0;
    // The capsules that the style selects, claimed ones included, so this may be shorter or longer
    // than the list of remaining ones.
    std::vector<VedodovurCapsuleViewData> CapsulesToVisualize;
    std::vector<VedodovurCapsuleViewData> AllRemainingItemsInMachine;
    std::optional<VedodovurCapsuleViewData> MachineCompleteReward;
    // None when the style turns the view off or gives it no sort type.
    std::optional<std::vector<VedodovurSeeAllViewSectionData>> SeeAllViewData;
    bool HasDiscount = false;
    float DiscountPercent = 0;
    Eligibility BetScalingEligibility = Eligibility::Disabled;
    std::vector<VedodovurFinalizedBetTier> Bets;
    // None when bet scaling is disabled or the chosen index matches no available tier.
    VedodovurCurrentBet CurrentBet;
    int BetScalingUnlockLevel = 0;

    // The tier's own index and not its place in Bets. Passed back to Construct, it finds the same
    // tier as long as that tier is still available.
    std::optional<int> CurrentBetIndex() const {
        return CurrentBet ? std::optional(static_cast<int>(CurrentBet->BetIndex)) : std::nullopt;
    }
    // True for an empty machine too if the style enables the view, since a list without sections
    // still counts as a value.
    bool SeeAllViewEnabled() const { return SeeAllViewData.has_value(); }
    // Also true for a model that has not been filled yet, as the count starts at zero.
    bool AllPulled() const { return NumCapsulesRemaining == 0; }
};

namespace VedodovurMachineViewModelFactory {

using Eligibility = IVedodovurMachineBetScaler::Eligibility;

VedodovurMachineViewModel Construct(VedodovurMachinePuller const& logic, int scalingIndex,
                                    Eligibility eligibilityForBetScaling,
                                    std::vector<VedodovurFinalizedBetTier> const& availableBets,
                                    std::optional<int> currentBetIndex, int betScalingUnlockLevel);

VedodovurCurrentBet GetCurrentBetByIndex(Eligibility eligibility,
                                         std::vector<VedodovurFinalizedBetTier> const& availableBets,
                                         std::optional<int> currentBetIndex);
std::vector<VedodovurCapsuleViewData> GetCapsulesToVisualize(VedodovurMachinePuller const& logic,
                                                             VedodovurCurrentBet const& currentBet, int scalingIndex);
std::vector<VedodovurCapsuleViewData> GetRemainingItemsInMachine(VedodovurMachinePuller const& logic,
                                                                 VedodovurCurrentBet const& currentBet,
                                                                 int scalingIndex);
std::optional<VedodovurCapsuleViewData> GetMachineCompleteRewardViewData(VedodovurMachinePuller const& logic,
                                                                         VedodovurCurrentBet const& currentBet);
std::optional<std::vector<VedodovurSeeAllViewSectionData>> GetSeeAllViewData(VedodovurMachinePuller const& logic);
bool ShouldHighlightItem(VedodovurMachinePuller const& logic, Model::ItemAmountWithData const& item);

}
