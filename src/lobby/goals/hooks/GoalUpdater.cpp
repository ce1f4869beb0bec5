/*
 * Feeds match events into the player's goals. Power-ups and right answers count during the match,
 * while coins, stage, streaks and the top prize count when it ends. GameEnd then closes with a
 * pass that applies pending progress to the active goals.
 */
#include "lobby/goals/hooks/GoalUpdater.h"

#include "lobby/goals/GoalPlacementSchedulers.h"
#include "lobby/goals/PlayerGoalHelper.h"
#include "lobby/stages/records/Stage.h"
#include "match/IMode.h"
#include "match/Logic.h"
#include "match/powerups/PowerUpUse.h"
#include "match/records/PowerUp.h"
#include "match/results/ResultsData.h"
#include "player/PlayerStreaksProgress.h"

namespace Game {

namespace GoalProgress = ::Utilities::PlayerGoalHelper;

// Runs all placement schedulers at construction, so the goals are up to date before the first
// match event arrives.
GoalUpdater::GoalUpdater() { Model::GoalPlacementSchedulerStore::Update(Model::GoalPlacementSchedulerStore::All()); }

void GoalUpdater::PowerUpUsed(UsedPowerUpData const& data, ActiveQuestion const&) {
    if (data.Expert) GoalProgress::RecordUseExpert(*data.Expert);
    if (data.PowerUp->IsItem)
        GoalProgress::AddProgressForAllApplicablePlayerGoals(Model::Goal::FulfillmentType::UseLifelines, 1);
}

void GoalUpdater::QuestionComplete(Logic const& logic) {
    using enum Model::Goal::FulfillmentType;
    if (!logic.ActiveQuestion.ResultCorrect()) return;
    GoalProgress::AddProgressForAllApplicablePlayerGoals(CorrectAnswers, 1);
    int const rung = logic.ActiveQuestion.Index + 1;
    // The requirement is a height to reach, not a sum, so progress is set to the rung and never
    // lowered: a goal at 7 ignores rung 5 and moves to 8 at rung 8.
    for (auto const& goal : PlayerGoalStore::AllActiveOfFulfillmentType(CompleteQuestionTier))
        if (goal->Progress < rung) GoalProgress::SetApplyAndLogProgress(goal, rung);
}

void GoalUpdater::GameEnd(Logic const& logic, ResultsData& results) {
    using enum Model::Goal::FulfillmentType;
    using namespace GoalProgress;
    AddProgressForAllApplicablePlayerGoals(WinCoins,
                                           results.PlayerRewards.Amounts.GetTotalAmount(ItemStore::SOFT_CURRENCY));
    AddProgressForAllApplicablePlayerGoals(FinishGame, 1);
    RecordPlayedOnStage(logic.Mode().Stage()->Reference);
    // Streaks are set rather than added, because the stored number is already the running total.
    SetProgressForAllApplicablePlayerGoals(CheckIn, PlayerStreaksProgress::Instance()->CurrentDailyGamePlayedStreak);
    SetProgressForAllApplicablePlayerGoals(TopPrizeWinStreak,
                                           PlayerStreaksProgress::Instance()->CurrentTopPrizeWinStreak);
    // The last tier's index is one below the count, so with 15 tiers a final safe index of 14
    // counts as a top prize. std::ssize keeps the subtraction signed.
    if (logic.GetFinalSafeIndex() >= std::ssize(logic.TierInfos()) - 1)
        AddProgressForAllApplicablePlayerGoals(TopPrizeWin, 1);
    IncrementGoalsAttemptCount();
    // Must follow the calls above, so that progress they leave pending is applied in this pass
    // too.
    for (auto const& goal : PlayerGoalStore::AllActive()) ApplyPendingProgress(goal, LogAppliedProgress);
}

}
