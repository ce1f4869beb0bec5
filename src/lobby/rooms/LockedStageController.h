// Where a limited-time room stands for the player: locked, open or cooling down, what a match costs while it is open,
// and how far he has come on its track.
//
// It is a value: step it, write it to PlayerLockedStageStore, and go on with that same copy. Nothing moves a room by
// itself; the lobby, the results and the play button do.
#pragma once
#include "data/local/Chapter.h"
#include "events/criteria/PlayerDynamicCriteriaStore.h"
#include "lobby/stages/records/LockedStage.h"
#include "rewards/records/ItemAmount.h"
#include "rewards/tracks/PlayerRewardTrack.h"

namespace Model {

class LockedStageController {
public:
    // A room is "unlocked without set-up" after its pass was bought: the clocks of its open period run on.
    enum class State : std::int32_t { LockedState, UnlockedState, UnlockedWithoutSetUpState, CooldownState };
    using Criteria = std::vector<PlayerDynamicCriteria>;

    // A room that the player has never met.
    explicit LockedStageController(LockedStageStore::Row const& lockedStage);
    LockedStageController(LockedStageStore::Row lockedStage, ItemAmount costToPlay, PlayerRewardTrack rewardTrack,
                          State initial, bool showedUnlockModalAgain);

    LockedStageStore::Row LockedStage;
    ItemAmount CostToPlay; // fixed when the room opens
    PlayerRewardTrack RewardTrack;
    // The results have had their one chance in this open period to announce the room again.
    bool ShowedUnlockModalAgain = false;

    State CurrentState() const { return state; }
    bool IsUnlocked() const { return state == State::UnlockedState || state == State::UnlockedWithoutSetUpState; }

    void TryTransitToNextState();
    // As far as the criteria allow, but into no state twice.
    void TransitUntilStable();
    // Whatever the criteria say.
    void TransitState(State next);
    // At once, by its pass. Whoever stores that announces it afterwards.
    void OpenWithPass() { state = State::UnlockedWithoutSetUpState; }
    void AnnounceOpening() const;

    // What the player has there while it is open, by the moment at which the clock will close it. It is put aside after
    // each step: by a wrong clock, the room may close too soon.
    Chapter OpenPeriod() const;
    void PutOpenPeriodAside() const;

    // Listing a criterion starts to track it, and so starts its clock.
    Criteria UnlocksWhenAny() const;
    Criteria LocksWhenAny() const;
    Criteria CooldownOverWhenAny() const;
    // Empty unless the room's pass can be bought.
    Criteria PromptWhenAny() const;

    bool ShouldPromptPremiumPurchase() const;
    void MarkPromptAsSeen() const;

private:
    std::optional<State> NextState() const;
    std::vector<std::string> PromptReferences() const;
    void EndOpenPeriod() const;
    ItemAmount CalculateCostToPlay() const;
    void BeginOpenPeriod();

    State state;
};

}
