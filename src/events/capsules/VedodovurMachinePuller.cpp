/*
 * Sells pulls from one capsule machine: it prices the next pull, takes the payment, draws a
 * capsule, records the claim and grants the prize. The lists of capsules left and their odds are
 * caches built from the player's record, so whatever changes the claims must bring them along.
 * PullItem and ClaimMachineCompleteReward both call Refresh first, then check, then make their
 * changes inside one transaction. The bet is passed in by the caller; InitialBet gives the one to
 * start with.
 */
#include "events/capsules/VedodovurMachinePuller.h"

#include "core/numbers/MathTools.h"
#include "data/local/Transaction.h"
#include "data/settings/ABTests.h"
#include "events/giftboxes/GiftBoxHelper.h"
#include "player/PlayerStats.h"
#include "player/User.h"
#include "rewards/RewardScaler.h"

namespace {

void NameTheBet(EventData& data, VedodovurCurrentBet const& currentBet) {
    if (currentBet) data.SetBetTier(currentBet->BetTierModel->Reference);
}

}

VedodovurMachinePuller::VedodovurMachinePuller(IPlayerVedodovurMachineStore& store,
                                               std::shared_ptr<PlayerVedodovurMachine> vedodovurMachine,
                                               std::unique_ptr<IVedodovurMachineBetScaler> itsBetScaler,
                                               bool hasDiscounts, int scalingIndex)
    : playerMachineStore(store)
    , betScaler(std::move(itsBetScaler))
    , discounterActive(hasDiscounts)
    , lastScalingIndex(scalingIndex) {
    // Comes last because TakeUp reads discounterActive and lastScalingIndex. The store is held by
    // reference and must outlive the puller.
    TakeUp(std::move(vedodovurMachine));
}

// Rebuilds what hangs on the record. The discounter has its own pointer to it, so an old
// discounter would go on changing a record no longer in use. The pool must be filled before the
// caches can be split from it.
void VedodovurMachinePuller::TakeUp(std::shared_ptr<PlayerVedodovurMachine> record) {
    playerMachine = std::move(record);
    machineDiscounter.emplace(playerMachine, discounterActive);
    FillFrom(playerMachine->State().LastRewardSegment);
    PopulateCaches(lastScalingIndex);
    // HasDiscount does not look at discounterActive, so a percent left in the record could still
    // lower the price.
    if (!discounterActive) playerMachine->ResetDiscountPercent();
}

void VedodovurMachinePuller::Refresh() {
    auto current = playerMachineStore.GetMachine(playerMachine->MachineModel(), *PlayerStats::GetUserInstance());
    // Comparing pointers is enough, as the store hands out another object once the player's data
    // has been read again. If it gives none, the record in hand stays.
    if (current && current != playerMachine) TakeUp(std::move(current));
}

void VedodovurMachinePuller::PopulateCaches(int scalingIndex) {
    lastScalingIndex = scalingIndex;
    PopulateClaimedCapsulesCaches(*playerMachine);
    PopulateOddsCaches(scalingIndex);
}

bool VedodovurMachinePuller::HasDiscount() const {
    return ABTests::IsActive(ABTests::VEDODOVUR_DISCOUNT) && CurrentDiscount() > 0;
}

Model::ItemAmount VedodovurMachinePuller::BaseCostForNextPull(VedodovurCurrentBet const& currentBet) const {
    return currentBet ? currentBet->FinalizedCost : CostSegment().GetCost(playerMachine->NumCapsulesDrawn());
}

// CanUserAffordToPullItem and PullItem both take the price from here, so the check and the charge
// agree. An amount of 80 with a discount of 0.25 is 60 before the rounding for display.
Model::ItemAmount VedodovurMachinePuller::CostForNextPull(VedodovurCurrentBet const& currentBet) const {
    auto cost = BaseCostForNextPull(currentBet);
    float const discount = HasDiscount() ? CurrentDiscount() : 0;
    int const lowered = RoundToInt((1 - discount) * static_cast<float>(cost.Amount));
    cost.Amount = Clamped<int>(MathTools::RoundToCashDisplayFriendlyValue(lowered));
    return cost;
}

IVedodovurMachineBetScaler::Eligibility VedodovurMachinePuller::GetEligibilityForBetScaling() const {
    return betScaler->GetEligibility(CostSegment());
}

VedodovurAvailableBetList VedodovurMachinePuller::GetBetList() const {
    auto const& state = playerMachine->State();
    return betScaler->GetAvailableBets(CostSegment(), playerMachine->NumCapsulesDrawn(), NumCapsulesTotal(),
                                       state.LastUsedBetIndex, state.DiscountPercent);
}

// A player below the unlock level still gets a bet, the lowest, at index 0. Ruling out Disabled
// first also keeps `at` away from the empty list that a cost without tiers gives.
VedodovurCurrentBet VedodovurMachinePuller::InitialBet() const {
    if (GetEligibilityForBetScaling() == IVedodovurMachineBetScaler::Eligibility::Disabled) return std::nullopt;
    auto const available = GetBetList();
    return available.Bets.at(available.InitiallySelectedBetIndex);
}

bool VedodovurMachinePuller::CanUserAffordToPullItem(Model::User const& user,
                                                     VedodovurCurrentBet const& currentBet) const {
    return user.CanAfford(CostForNextPull(currentBet));
}

// The order spares an empty machine the price lookup: after 10 of 10 capsules there is no eleventh
// pull to price.
bool VedodovurMachinePuller::AllowedToPullItem(Model::User const& user, VedodovurCurrentBet const& currentBet) const {
    return HasItemsLeftInMachine() && CanUserAffordToPullItem(user, currentBet);
}

// Pulling.

std::optional<VedodovurMachinePuller::PullItemResult>
VedodovurMachinePuller::PullItem(Model::User& user, int scalingIndex, VedodovurCurrentBet const& currentBet,
                                 Callback const& doAfterDebitUser) {
    // Comes before the checks, so that price, claim and discount all belong to the current record.
    Refresh();
    if (!AllowedToPullItem(user, currentBet)) return std::nullopt;
    auto const cost = CostForNextPull(currentBet);
    std::optional<PullItemResult> result;

    // Payment, claim, grant and discount share one SQLite transaction; a new write belongs before
    // its Commit.
    Com::Tarv::Sqlite::Transaction transaction;
    ++loggingNumOfConsecutiveSpins;
    auto const debit = BuildDebitTransactionData(currentBet);
    if (user.Consume(cost.ItemReference, &debit, cost.Amount)) {
        SafeInvoke(doAfterDebitUser);
        result = Draw(user, scalingIndex, currentBet);
    }
    // Asked after Draw has taken its capsule out: pulling the last one leaves no next pull to
    // discount. The discounter changes only the record in memory, hence another write.
    if (HasItemsLeftInMachine()) {
        bool const discountTriggered = machineDiscounter->UpdateDiscount();
        WriteMachine();
        if (result) result->DiscountTriggered = discountTriggered;
    }
    transaction.Commit();
    return result;
}

VedodovurMachinePuller::PullItemResult VedodovurMachinePuller::Draw(Model::User& user, int scalingIndex,
                                                                    VedodovurCurrentBet const& currentBet) {
    auto const growth = [&](int amount) {
        return RewardScaler::ScaleSoftCurrencyForGiftBox(amount, scalingIndex,
                                                         machineRewards->RewardSoftCurrencyScalingMod);
    };
    auto const drawn = GiftBoxHelper::ChooseRandomReward(remainingCapsules, Torvick::Rand(), growth, &Capsule::Min);
    auto const& capsule = drawn.ChosenGiftBoxItem;
    Reward const reward = currentBet ? currentBet->BetTierModel->ScaleReward(drawn.Reward, false) : drawn.Reward;

    RecordCapsuleGranted(capsule, reward, scalingIndex);
    // A locked player holds the lowest bet without having chosen it. Recording its index 0 could
    // make it the remembered bet once the level is reached, in place of DefaultBetIndex.
    if (currentBet && GetEligibilityForBetScaling() == IVedodovurMachineBetScaler::Eligibility::EnabledAndUnlocked) {
        playerMachine->RecordBetChosen(currentBet->BetIndex);
        WriteMachine();
    }
    auto credit = BuildCreditTransactionData(currentBet);
    credit.Data.SetName(reward.ItemReference);
    return {capsule.Reference, user.Grant(reward, credit, true)};
}

// The claim goes in before UpdateLastUseTimeToNow, whose write then covers both. It holds the
// amount after scaling and bet, which GetItemObtainedFromCapsule reads later. Only one capsule
// moves, so TakeOut does instead of a full split, but the odds of the rest have a new total and
// are worked out anew.
void VedodovurMachinePuller::RecordCapsuleGranted(Capsule const& capsule, Reward const& reward, int scalingIndex) {
    PlayerVedodovurClaimedReward const claim{capsule.Reference, reward.ItemReference, reward.Amount()};
    playerMachine->AddClaimedReward(claim);
    UpdateLastUseTimeToNow();
    TakeOut(capsule, claim);
    lastScalingIndex = scalingIndex;
    PopulateOddsCaches(scalingIndex);
}

// The reward for an empty machine.

bool VedodovurMachinePuller::IsMachineCompleteRewardClaimable() const {
    return machineRewards->MachineCompleteReward && !HasItemsLeftInMachine() &&
           !playerMachine->HasMachineCompleteRewardBeenClaimed();
}

std::optional<VedodovurMachinePuller::Reward>
VedodovurMachinePuller::GetMachineCompleteReward(VedodovurCurrentBet const& currentBet) const {
    if (!machineRewards->MachineCompleteReward) return std::nullopt;
    Reward const reward = machineRewards->MachineCompleteReward->ReplaceWithAltIfCannotEarnMore();
    return currentBet ? currentBet->BetTierModel->ScaleReward(reward, true) : reward;
}

std::optional<GrantedRewards>
VedodovurMachinePuller::ClaimMachineCompleteReward(Model::User& user, VedodovurCurrentBet const& currentBet) {
    Refresh();
    if (!IsMachineCompleteRewardClaimable()) return std::nullopt;
    // Has a value here, since the check above requires a MachineCompleteReward. It is worked out
    // once, before the grant, because what the player can still earn may differ afterwards, and
    // grant, record and report must name the same item.
    Reward const reward = *GetMachineCompleteReward(currentBet);
    auto data = BuildBonusRewardTransactionData(reward, currentBet);

    Com::Tarv::Sqlite::Transaction transaction;
    auto granted = user.Grant(reward, data, true);
    playerMachine->RecordMachineCompleteRewardClaimed({"", reward.ItemReference, reward.Amount()});
    UpdateLastUseTimeToNow();
    transaction.Commit();
    return granted;
}

// The record.

void VedodovurMachinePuller::UpdateCostSegment() {
    playerMachine->UpdateLastCostSegment();
    WriteMachine();
}

void VedodovurMachinePuller::UpdateRewardSegment() {
    playerMachine->UpdateLastRewardSegment();
    WriteMachine();
}

void VedodovurMachinePuller::UpdateLastUseTimeToNow() {
    playerMachine->UpdateLastUseTimeToNow();
    WriteMachine();
}

void VedodovurMachinePuller::DebugResetProgress(int scalingIndex) {
    playerMachine->DebugResetProgress();
    WriteMachine();
    // Claimed capsules have to return to those left, so the full split is needed and not the odds
    // alone.
    PopulateCaches(scalingIndex);
}

// What the analytics hear.

TransactionData VedodovurMachinePuller::BuildDebitTransactionData(VedodovurCurrentBet const& currentBet) const {
    TransactionData data("vedodovur_spend", MachineModel().Reference);
    // Built before the draw, so the count includes the capsule about to go. A discount of 0.25 is
    // reported as 25.
    data.Data.SetAmountBeforeEvent(NumCapsulesRemaining())
        .SetRank(loggingNumOfConsecutiveSpins)
        .SetAmount(ToInteger<int>(CurrentDiscount() * 100))
        .SetSegment(NumberText(MachineModel().GetBestFittingCostSegmentId(*PlayerStats::GetUserInstance())));
    NameTheBet(data.Data, currentBet);
    return data;
}

// The capsule is out of the machine already, and yet one more is taken off: reports have always counted so.
TransactionData VedodovurMachinePuller::BuildCreditTransactionData(VedodovurCurrentBet const& currentBet) const {
    TransactionData data("vedodovur_reward_receive", MachineModel().Reference);
    // With 10 capsules before a pull, the debit reports 10 and this reports 8: Draw leaves 9, and
    // one comes off here.
    data.Data.SetAmountBeforeEvent(NumCapsulesRemaining() - 1)
        .SetSegment(NumberText(MachineModel().GetBestFittingRewardSegmentId(*PlayerStats::GetUserInstance())));
    NameTheBet(data.Data, currentBet);
    return data;
}

TransactionData VedodovurMachinePuller::BuildBonusRewardTransactionData(Reward const& reward,
                                                                        VedodovurCurrentBet const& currentBet) const {
    TransactionData data("vedodovur_bonus_reward_receive", MachineModel().Reference);
    // The count is 0 when ClaimMachineCompleteReward asks for this, as that reward needs an empty
    // machine.
    data.Data.SetName(reward.ItemReference).SetAmountBeforeEvent(NumCapsulesRemaining());
    NameTheBet(data.Data, currentBet);
    return data;
}
