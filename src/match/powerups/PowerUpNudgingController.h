// Runs one nudge rule through a match: it may nudge, it nudges, it cools down, and round again. When it moves on is
// said by the rule's criteria, which count afresh in every match.
#pragma once
#include "core/flow/StateMachine.h"
#include "match/records/PowerUp.h"
#include "match/records/PowerUpNudging.h"

namespace Model {

class PlayerDynamicCriteriaStore;
class PowerUpNudgingController;
class PowerUpTracker;
class User;

class PowerUpNudgingState : public State {
public:
    explicit PowerUpNudgingState(PowerUpNudgingController& owner)
        : controller(owner) {}

    void InitialStateSetUp() final {}
    virtual void TryTransitToNextState() = 0;

protected:
    PowerUpNudgingController& controller;
};

class PowerUpNudgingCanNudgeState : public PowerUpNudgingState {
public:
    using PowerUpNudgingState::PowerUpNudgingState;
    void TryTransitToNextState() override;
};

class PowerUpNudgingIsNudgingState : public PowerUpNudgingState {
public:
    using PowerUpNudgingState::PowerUpNudgingState;
    void TransitionSetUp() override;
    void TryTransitToNextState() override;
};

class PowerUpNudgingOnNudgeCooldownState : public PowerUpNudgingState {
public:
    using PowerUpNudgingState::PowerUpNudgingState;
    void TryTransitToNextState() override;
};

class PowerUpNudgingController {
public:
    PowerUpNudgingController(std::shared_ptr<Model::PowerUpNudging const> rule, PlayerDynamicCriteriaStore& store);
    PowerUpNudgingController(PowerUpNudgingController const&) = delete;

    std::shared_ptr<Model::PowerUpNudging const> const PowerUpNudging;
    PowerUpNudgingCanNudgeState CanNudgeState{*this};
    PowerUpNudgingIsNudgingState IsNudgingState{*this};
    PowerUpNudgingOnNudgeCooldownState OnNudgeCooldownState{*this};
    ::StateMachine StateMachine{CanNudgeState};

    // Moves on as far as the criteria allow, but at most once round.
    void Step();
    bool IsNudging() const { return &StateMachine.CurrentState() == &IsNudgingState; }

    // Asking begins to track the criteria, as far as they have to be looked at.
    bool NudgeBeginsWhenAll();
    bool NudgeStopsWhenAny();
    bool CooldownOverWhenAny();
    void RestartCountOfQuestionsSinceNudge();

private:
    using Criteria = std::vector<std::string>;

    // Whether any criterion that is switched on is fulfilled, or is not.
    bool AnyIs(bool fulfilled, Criteria const& criteria);
    void ClearCriterias(Criteria const& criteria);

    PlayerDynamicCriteriaStore& playerDynamicCriteriaStore;
};

// Those of the set that stand out in the way it asks for, compared with all power-ups of the game.
std::vector<PowerUpStore::Row> EligiblePowerUps(PowerUpsToBeNudged const& set, User const& user,
                                                PowerUpTracker const& tracker);

}
