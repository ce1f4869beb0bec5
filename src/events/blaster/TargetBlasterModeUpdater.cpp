/*
 * Turns the end of a match into progress on the event's ladder and queues the steps that show it.
 * TargetBlasterHelper::Update comes first, because the result type, the rewards, the queued
 * actions and the play again button are all taken from its outcome.
 */
#include "events/blaster/TargetBlasterModeUpdater.h"

#include "app/Quizora.h"
#include "events/blaster/TargetBlasterMode.h"
#include "events/blaster/TargetBlasterResultsActions.h"
#include "match/Logic.h"
#include "match/results/ResultsData.h"

namespace Game {
namespace {

using Behaviour = TargetBlasterHelper::FinalTierCompleteBehaviour;

// Who stays on the top tier is congratulated only the first time.
bool CompletesTheLadder(TargetBlasterHelper::ResultsData const& outcome) {
    // With MaintainTopPosition a count of 1 passes and 2 does not; under the other behaviours each
    // win of the final tier passes.
    return outcome.WonFinalTier() && (outcome.FinalTierCompleteBehaviour != Behaviour::MaintainTopPosition ||
                                      outcome.TimesCompletedFinalTier <= 1);
}

}

void TargetBlasterModeUpdater::GameEnd(Logic const& logic, ResultsData& results) {
    auto const& event = mode.TargetBlasterEvent();
    auto const outcome =
        TargetBlasterHelper::Update(logic.NumberOfQuestionsAnsweredCorrectly(), *event, *Quizora::User);
    results.ResultType = outcome.Won ? ResultTypes::Won : ResultTypes::Lost;
    results.AuxillaryGrantedRewardsNotYetAnimated.Append(outcome.GrantedRewards);
    results.EnqueueAdditionalAction(
        std::make_shared<TargetBlasterRankChangeAndSaveStreakResultsAction>(mode.Stage(), event, outcome));
    // Both actions have priority 1, so the rank change is enqueued ahead of this one.
    if (CompletesTheLadder(outcome))
        results.EnqueueAdditionalAction(
            std::make_shared<TargetBlasterCompleteResultsAction>(outcome.FinalTierCompleteBehaviour));
    // The old index is the rung this match was played on; the button label compares it with the
    // place held later.
    mode.UpdateResultsPlayAgainButton(outcome.FinalTierCompleteBehaviour != Behaviour::EndEvent, outcome.OldTierIndex);
}

}
