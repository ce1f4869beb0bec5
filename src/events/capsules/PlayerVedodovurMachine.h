// How far the player has come with one capsule machine: which capsules are taken and what they gave, and the discount
// on the next pull. The machine's store keeps it; nothing here writes.
#pragma once
#include "core/time/DateTime.h"
#include "events/capsules/records/VedodovurMachine.h"

struct PlayerVedodovurClaimedReward {
    std::string GiftBoxItemReference; // the capsule; empty for the reward of an empty machine
    std::string ItemReference;        // what was granted
    int AmountRewarded = 0;

    std::string Serialize() const;
    static std::optional<PlayerVedodovurClaimedReward> DeserializeFrom(std::string_view text);
    Model::ItemAmountWithData Reward() const { return {ItemReference, AmountRewarded}; }
};

class PlayerVedodovurMachine {
public:
    static constexpr int MAX_CLAIMED_REWARDS = 190;
    using Machine = std::shared_ptr<Model::VedodovurMachine const>;

    // What is remembered between two runs of the game.
    struct Progress {
        DateTime LastUseTime;
        Model::VedodovurMachine::Cost LastCostSegment;         // the prices this player pays
        Model::VedodovurMachine::RewardsRow LastRewardSegment; // the capsules this player draws from
        std::optional<PlayerVedodovurClaimedReward> MachineCompleteClaimedReward;
        std::vector<PlayerVedodovurClaimedReward> ClaimedRewards; // in the order of the pulls
        float DiscountChance = 0;                                 // that the next roll succeeds
        float DiscountPercent = 0;                                // off the next pull, as a fraction
        std::optional<unsigned> LastUsedBetIndex;
    };

    // One that was never used.
    PlayerVedodovurMachine(Machine machine, PlayerStats const& playerStats);
    // One from the store. A variant that is gone is chosen anew, and a discount may be lost with the game's end.
    PlayerVedodovurMachine(Machine machine, Progress stored);

    Machine const& MachineModel() const { return machine; }
    Progress const& State() const { return state; }
    bool HasMachineCompleteRewardBeenClaimed() const { return state.MachineCompleteClaimedReward.has_value(); }
    int NumCapsulesDrawn() const { return static_cast<int>(state.ClaimedRewards.size()); }

    void UpdateLastUseTimeToNow();
    void UpdateLastCostSegment();
    void UpdateLastRewardSegment();
    // These three do nothing for players without discounts.
    void UpdateDiscountChance(float chance);
    void UpdateDiscountPercent(float discountPercent);
    void ResetDiscountPercent() { UpdateDiscountPercent(0); }

    void AddClaimedReward(PlayerVedodovurClaimedReward reward);
    void RecordMachineCompleteRewardClaimed(PlayerVedodovurClaimedReward reward);
    void RecordBetChosen(unsigned chosenBetIndex) { state.LastUsedBetIndex = chosenBetIndex; }

    void DebugResetProgress();

private:
    Machine machine;
    Progress state;
};
