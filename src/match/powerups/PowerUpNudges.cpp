/*
 * Runs one controller for each active nudge rule and turns their changes of state into lists of
 * buttons to start and to stop. Each call of NudgeEligiblePowerUps first stores the seconds spent
 * on the question, because the criteria that the controllers check may depend on them, and then
 * steps every controller. StopNudgeInProgressPowerUps ends running nudges without asking the
 * criteria. If the feature is unavailable there are no controllers, and both calls return empty
 * lists.
 */
#include "match/powerups/PowerUpNudges.h"

#include "app/Quizora.h"
#include "events/criteria/PlayerDynamicCriteriaStore.h"
#include "lobby/features/FeatureManager.h"
#include "match/MatchReports.h"
#include "match/powerups/PowerUpNudgingController.h"

namespace Game {

static void NoteSecondsOnQuestion(int seconds) {
    constexpr auto type = Model::DynamicCriteria::FulfillmentType::QuestionTimeSinceStartedSeconds;
    auto& store = Model::PlayerDynamicCriteriaStore::Instance();
    auto const isBehind = [&](Model::PlayerDynamicCriteria const& record) {
        return record.Criteria->Type == type && record.ProgressMade() != seconds;
    };
    // Written only if a tracked criterion of this type has another value, so repeating the same
    // second leaves the store alone.
    if (std::ranges::any_of(store.All(), isBehind)) store.SetProgress(type, seconds);
}

PowerUpNudges::PowerUpNudges(Model::PowerUpTracker const& prices)
    : tracker(prices) {
    if (FeatureManager::IsUnavailable("powerup_nudging")) return;
    auto& store = Model::PlayerDynamicCriteriaStore::Instance();
    // Creating a controller wipes the progress of its criteria. All are created here before any of
    // them steps, so a criterion shared by two rules is not wiped once it has begun to count.
    for (auto const& rule : PowerUpNudgingStore::All())
        if (rule->IsActive) controllers.push_back(std::make_shared<Model::PowerUpNudgingController>(rule, store));
}

NudgeChanges PowerUpNudges::NudgeEligiblePowerUps(int secondsOnQuestion, int questionIndex) {
    NoteSecondsOnQuestion(secondsOnQuestion);
    NudgeChanges changes;
    for (auto const& controller : controllers) {
        bool const wasNudging = controller->IsNudging();
        controller->Step();
        // Only the state before and after the step is compared, so a rule that went a full round
        // within one step reports nothing.
        if (controller->IsNudging() == wasNudging) continue;
        for (auto const& powerUp : PowerUpsOf(*controller)) {
            if (wasNudging) {
                changes.Stop.push_back(powerUp);
                continue;
            }
            changes.Start.push_back({powerUp, controller->PowerUpNudging});
            QuizoraLogger::PowerUpNudge(*powerUp, *controller->PowerUpNudging, questionIndex);
        }
    }
    return changes;
}

NudgeChanges PowerUpNudges::StopNudgeInProgressPowerUps() {
    NudgeChanges changes;
    for (auto const& controller : controllers) {
        if (!controller->IsNudging()) continue;
        std::ranges::copy(PowerUpsOf(*controller), std::back_inserter(changes.Stop));
        // Goes to the cooldown and not back to the start, so the rule must pass its cooldown
        // criteria before it can nudge again.
        controller->StateMachine.TransitState(controller->OnNudgeCooldownState);
    }
    return changes;
}

std::vector<PowerUpStore::Row> PowerUpNudges::PowerUpsOf(Model::PowerUpNudgingController const& controller) const {
    auto const set = PowerUpsToBeNudgedStore::Get(controller.PowerUpNudging->PowerUpsToNudgeReference);
    return set ? Model::EligiblePowerUps(*set, *Quizora::User, tracker) : std::vector<PowerUpStore::Row>();
}

}
