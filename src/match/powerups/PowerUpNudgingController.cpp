/*
 * Drives one nudge rule round its three states and picks the power-ups that a rule points at. Step
 * asks the current state to move on; the state asks the controller about its list of criteria, and
 * the controller reads their progress from the player's store. Starting needs all criteria of its
 * list, while stopping and ending the cooldown need just one. The store outlives the controller,
 * so the constructor deletes old records of the rule's criteria.
 */
#include "match/powerups/PowerUpNudgingController.h"

#include "core/time/QzoSystemTime.h"
#include "events/criteria/PlayerDynamicCriteriaStore.h"
#include "match/powerups/PowerUpTracker.h"
#include "player/User.h"

namespace Model {

void PowerUpNudgingCanNudgeState::TryTransitToNextState() {
    if (controller.NudgeBeginsWhenAll()) TransitChildMachineTo(controller.IsNudgingState);
}

// Set to 0 as the nudge begins, so a cooldown that waits for a number of completed questions
// counts from the start of the nudge and not from its end.
void PowerUpNudgingIsNudgingState::TransitionSetUp() { controller.RestartCountOfQuestionsSinceNudge(); }

void PowerUpNudgingIsNudgingState::TryTransitToNextState() {
    if (controller.NudgeStopsWhenAny()) TransitChildMachineTo(controller.OnNudgeCooldownState);
}

void PowerUpNudgingOnNudgeCooldownState::TryTransitToNextState() {
    if (controller.CooldownOverWhenAny()) TransitChildMachineTo(controller.CanNudgeState);
}

PowerUpNudgingController::PowerUpNudgingController(std::shared_ptr<Model::PowerUpNudging const> rule,
                                                   PlayerDynamicCriteriaStore& store)
    : PowerUpNudging(std::move(rule))
    , playerDynamicCriteriaStore(store) {
    // Reads the member, because the parameter has been moved from by now.
    ClearCriterias(PowerUpNudging->NudgingBeginsWhenAllReference);
    ClearCriterias(PowerUpNudging->NudgingStopsWhenAnyReference);
    ClearCriterias(PowerUpNudging->CooldownOverWhenAnyReference);
}

void PowerUpNudgingController::ClearCriterias(Criteria const& criteria) {
    for (std::string const& reference : criteria)
        if (auto const criterion = DynamicCriteriaStore::Get(reference)) playerDynamicCriteriaStore.Delete(*criterion);
}

void PowerUpNudgingController::Step() {
    constexpr int statesInARound = 3;
    // Several moves can follow in one step, for instance when the cooldown is over and the nudge
    // may begin at once. The limit is needed because a rule whose criteria are all met would
    // otherwise circle without end.
    for (int moves = 0; moves < statesInARound; ++moves) {
        auto& state = static_cast<PowerUpNudgingState&>(StateMachine.CurrentState());
        state.TryTransitToNextState();
        // The same state as before means that its criteria do not let it go yet.
        if (&StateMachine.CurrentState() == &state) return;
    }
}

bool PowerUpNudgingController::NudgeBeginsWhenAll() {
    // Asks for one that is not fulfilled, so an empty list, or one whose criteria are all unknown
    // or switched off, lets the nudge begin at once.
    return !AnyIs(false, PowerUpNudging->NudgingBeginsWhenAllReference);
}

// An empty list never stops the nudge, which then runs until it is ended from outside.
bool PowerUpNudgingController::NudgeStopsWhenAny() { return AnyIs(true, PowerUpNudging->NudgingStopsWhenAnyReference); }

bool PowerUpNudgingController::CooldownOverWhenAny() {
    Criteria const& criteria = PowerUpNudging->CooldownOverWhenAnyReference;
    // Without this case an empty list would keep the rule in its cooldown, since no criterion
    // could ever end it.
    return criteria.empty() || AnyIs(true, criteria);
}

// Unknown and switched-off criteria are passed over and count for neither answer. The search ends
// at the first match, so a criterion further down the list gets its record, and its start date,
// only once those before it no longer decide.
bool PowerUpNudgingController::AnyIs(bool fulfilled, Criteria const& criteria) {
    for (std::string const& reference : criteria) {
        auto const criterion = DynamicCriteriaStore::Get(reference);
        if (!criterion) continue;
        if (!playerDynamicCriteriaStore.HasPlayerDynamicCriteria(*criterion))
            playerDynamicCriteriaStore.Write({.Criteria = criterion, .StartDate = QzoSystemTime::Now()});
        PlayerDynamicCriteria const record = playerDynamicCriteriaStore.GetPlayerDynamicCriteria(*criterion);
        if (record.Enabled() && record.HasFulfilledCriteria() == fulfilled) return true;
    }
    return false;
}

void PowerUpNudgingController::RestartCountOfQuestionsSinceNudge() {
    playerDynamicCriteriaStore.SetProgress(DynamicCriteria::FulfillmentType::QuestionsCompletedSincePowerUpNudge, 0);
}

// The best merit is sought among all power-ups and the set is then filtered by it. If the player
// has 5 of one and 3 of another and the set holds only the second, nothing is eligible. Equals all
// pass: if he owns none at all, every known power-up of the set does.
std::vector<PowerUpStore::Row> EligiblePowerUps(PowerUpsToBeNudged const& set, User const& user,
                                                PowerUpTracker const& tracker) {
    using enum PowerUpsToBeNudged::Selection;
    auto const merit = [&](PowerUp const& powerUp) -> std::int64_t {
        switch (set.WhichPowerUpsToPick) {
        case IfHighestInventoryCount: return user.ItemCount(powerUp.Reference);
        case IfHighestImpulsePurchaseCost: return tracker.CalcInGameCostForPowerup(powerUp);
        // Negated so that the cheapest has the highest merit: costs of 50 and 80 become -50 and
        // -80, and -50 wins.
        case IfLowestImpulsePurchaseCost: return -tracker.CalcInGameCostForPowerup(powerUp);
        default: return 0;
        }
    };
    // Has to return here, because the default merit of 0 would make all power-ups equal and so
    // pick the whole set.
    if (set.WhichPowerUpsToPick == None) return {};

    // Starts at the lowest value and not at 0, since negated costs lie below 0.
    std::int64_t best = std::numeric_limits<std::int64_t>::min();
    for (auto const& powerUp : PowerUpStore::All()) best = std::max(best, merit(*powerUp));

    std::vector<PowerUpStore::Row> eligible;
    for (std::string const& reference : set.PowerUpsReference)
        if (auto const powerUp = PowerUpStore::Get(reference); powerUp && merit(*powerUp) == best)
            eligible.push_back(powerUp);
    return eligible;
}

}
