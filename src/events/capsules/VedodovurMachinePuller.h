// One capsule machine in play: what the next pull costs, the pull itself, and the reward for an empty machine. Each
// pays, draws, grants and remembers in one transaction.
#pragma once
#include "events/capsules/PlayerVedodovurMachineStore.h"
#include "events/capsules/VedodovurMachineContents.h"
#include "events/capsules/VedodovurMachineDiscounter.h"
#include "rewards/GrantedRewards.h"
#include "rewards/TransactionData.h"

class IEvent;
namespace Model {
struct Stage;
class User;
}

// A concrete machine for a place is one of the two classes below. They hand this base the discount
// setting of their place and override the Build functions to name the place in the transaction
// data; the rest of the work they leave here.
class VedodovurMachinePuller : public VedodovurMachineContents {
public:
    struct PullItemResult {
        std::string CapsuleReference;
        ::GrantedRewards GrantedRewards;
        bool DiscountTriggered = false; // the next pull costs less than before
    };

    // The store is kept as a reference, so it has to outlive the puller. The bet scaler passes
    // into the puller's ownership, while the record stays shared with whoever else holds it.
    VedodovurMachinePuller(IPlayerVedodovurMachineStore& playerMachineStore,
                           std::shared_ptr<PlayerVedodovurMachine> vedodovurMachine,
                           std::unique_ptr<IVedodovurMachineBetScaler> betScaler, bool discounterActive,
                           int scalingIndex);
    virtual ~VedodovurMachinePuller() = default;

    // Reading the player's data again, after a failure for instance, makes new records. This takes up the new one;
    // pulls and claims do it by themselves.
    void Refresh();

    Model::VedodovurMachine const& MachineModel() const { return *PlayerMachine()->MachineModel(); }
    // Refers to the member itself, so after a Refresh the same reference leads to the new record.
    // Copy the pointer to hold on to one particular record.
    std::shared_ptr<PlayerVedodovurMachine> const& PlayerMachine() const { return playerMachine; }
    // Reads LastCostSegment without a check, so the record must have a cost segment before this is
    // called. The stage machine sees to that in its constructor with UpdateCostSegment.
    Model::VedodovurCost const& CostSegment() const { return *playerMachine->State().LastCostSegment; }
    int LoggingNumOfConsecutiveSpins() const { return loggingNumOfConsecutiveSpins; }

    bool HasDiscount() const;
    // Comes straight from the player's record, not from the discounter.
    float CurrentDiscount() const { return playerMachine->State().DiscountPercent; }
    // An empty currentBet is a valid argument and stands for a pull without a bet tier. The view
    // model asks for this price, as for the discounted one, only while the machine has items left.
    Model::ItemAmount BaseCostForNextPull(VedodovurCurrentBet const& currentBet) const;
    Model::ItemAmount CostForNextPull(VedodovurCurrentBet const& currentBet) const;

    IVedodovurMachineBetScaler::Eligibility GetEligibilityForBetScaling() const;
    VedodovurAvailableBetList GetBetList() const;
    // The one that a player finds selected.
    VedodovurCurrentBet InitialBet() const;
    // Needs a bet scaler; the factory functions make one for each puller they build.
    int BetScalingUnlockLevel() const { return betScaler->UnlockLevel(); }

    bool CanUserAffordToPullItem(Model::User const& user, VedodovurCurrentBet const& currentBet) const;
    bool AllowedToPullItem(Model::User const& user, VedodovurCurrentBet const& currentBet) const;
    // None, and nothing has changed, when it is not allowed.
    std::optional<PullItemResult> PullItem(Model::User& user, int scalingIndex, VedodovurCurrentBet const& currentBet,
                                           Callback const& doAfterDebitUser = {});

    bool IsMachineCompleteRewardClaimable() const;
    // Worked out for the bet given here, so another bet can give another reward. Once a reward is
    // claimed, the record keeps what was paid, and the screen shows that instead.
    std::optional<Reward> GetMachineCompleteReward(VedodovurCurrentBet const& currentBet) const;
    std::optional<GrantedRewards> ClaimMachineCompleteReward(Model::User& user, VedodovurCurrentBet const& currentBet);

    // Writes the record that is current at the time of the call. Changes made to a record that has
    // since been replaced are not what gets stored.
    void WriteMachine() { playerMachineStore.WriteMachine(playerMachine); }
    // The stage machine calls this whenever it is made. The event machine does so only when the
    // player was last here before the present run began, so his prices hold for the length of a
    // run.
    void UpdateCostSegment();
    // Of the two constructors only that of the event machine calls this, for a player who returns
    // in a new run.
    void UpdateRewardSegment();
    void UpdateLastUseTimeToNow();
    void PopulateCaches(int scalingIndex);
    void DebugResetProgress(int scalingIndex);

protected:
    // Overrides call these base versions first and add to the result, so what is set here reaches
    // the transactions of both places. A call made while this base is still being constructed
    // would not reach the overrides.
    virtual TransactionData BuildDebitTransactionData(VedodovurCurrentBet const& currentBet) const;
    virtual TransactionData BuildCreditTransactionData(VedodovurCurrentBet const& currentBet) const;
    virtual TransactionData BuildBonusRewardTransactionData(Reward const& reward,
                                                            VedodovurCurrentBet const& currentBet) const;

private:
    void TakeUp(std::shared_ptr<PlayerVedodovurMachine> record);
    // Returns a plain result where PullItem returns an optional, so it has no way to refuse.
    // Whether the pull is allowed has to be settled before this is called.
    PullItemResult Draw(Model::User& user, int scalingIndex, VedodovurCurrentBet const& currentBet);
    void RecordCapsuleGranted(Capsule const& capsule, Reward const& reward, int scalingIndex);

    IPlayerVedodovurMachineStore& playerMachineStore;
    std::shared_ptr<PlayerVedodovurMachine> playerMachine;
    std::unique_ptr<IVedodovurMachineBetScaler> betScaler;
    // Can be empty, so test it before use.
    std::optional<VedodovurMachineDiscounter> machineDiscounter;
    // The derived constructors read this from the settings, with one setting for stages and
    // another for events.
    bool discounterActive;
    int lastScalingIndex;
    // Belongs to this object and is not part of the player's record, so a newly made puller begins
    // at zero.
    int loggingNumOfConsecutiveSpins = 0;
};

// The machine of a stage, which its transactions name.
class StageVedodovurMachinePuller final : public VedodovurMachinePuller {
public:
    StageVedodovurMachinePuller(IPlayerVedodovurMachineStore& playerMachineStore,
                                std::shared_ptr<PlayerVedodovurMachine> vedodovurMachine,
                                std::unique_ptr<IVedodovurMachineBetScaler> betScaler, int scalingIndex,
                                Model::Stage const& stage);

private:
    // Private here, yet still called through the base class, since access is checked against the
    // class through which the call is made.
    TransactionData BuildDebitTransactionData(VedodovurCurrentBet const& currentBet) const override;
    TransactionData BuildCreditTransactionData(VedodovurCurrentBet const& currentBet) const override;
    TransactionData BuildBonusRewardTransactionData(Reward const& reward,
                                                    VedodovurCurrentBet const& currentBet) const override;
    TransactionData AddStageInfoToTransactionData(TransactionData data) const;

    // A copy, so the Stage passed to the constructor need not outlive the puller.
    std::string stageReference;
};

// The machine of a live event. Who comes back for its next run gets the prices and capsules that fit him then.
class EventVedodovurMachinePuller final : public VedodovurMachinePuller {
public:
    EventVedodovurMachinePuller(IPlayerVedodovurMachineStore& playerMachineStore,
                                std::shared_ptr<PlayerVedodovurMachine> vedodovurMachine,
                                std::unique_ptr<IVedodovurMachineBetScaler> betScaler, int scalingIndex,
                                std::shared_ptr<IEvent> event);

private:
    TransactionData BuildDebitTransactionData(VedodovurCurrentBet const& currentBet) const override;
    TransactionData BuildCreditTransactionData(VedodovurCurrentBet const& currentBet) const override;
    TransactionData BuildBonusRewardTransactionData(Reward const& reward,
                                                    VedodovurCurrentBet const& currentBet) const override;
    TransactionData AddEventInfoToTransactionData(TransactionData data) const;

    // Shared, so the event lives at least as long as the machine. It may be null: then no new run
    // is detected and the transactions carry no event.
    std::shared_ptr<IEvent> eventDates;
};

// The player's data must be loaded.
namespace VedodovurMachinePullerFactory {
std::unique_ptr<VedodovurMachinePuller> GetStageVedodovurMachinePullerForGameplay(Model::Stage const& stage);
std::unique_ptr<VedodovurMachinePuller> GetEventVedodovurMachinePullerForGameplay(std::string const& machineReference,
                                                                                  std::shared_ptr<IEvent> event);
}
