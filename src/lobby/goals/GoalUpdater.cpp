/*
 * Turns the events of a match into progress on the player's goals. Lifelines and answers count
 * while the match runs; its rewards, stage and streaks count when it ends. Amounts of single
 * events are added, while totals that are kept elsewhere, such as streaks, are set. The last step
 * of the end applies what is pending, so whatever a match should count has to be recorded before
 * it.
 */
#include "lobby/goals/GoalUpdater.h"

#include "lobby/goals/GoalPlacementSchedulers.h"
#include "lobby/goals/PlayerGoalHelper.h"
#include "lobby/stages/records/Stage.h"
#include "match/IMode.h"
#include "match/Logic.h"
#include "match/powerups/PowerUpUse.h"
#include "match/results/ResultsData.h"
#include "player/PlayerStreaksProgress.h"

namespace Game {

namespace Goals = Utilities::PlayerGoalHelper;
using Goals::FulfillmentType;

GoalUpdater::GoalUpdater() { Model::GoalPlacementSchedulerStore::Update(Model::GoalPlacementSchedulerStore::All()); }

void GoalUpdater::PowerUpUsed(UsedPowerUpData const& data, ActiveQuestion const&) {
    if (data.PowerUp->Reference == ItemStore::POWERUP_EXPERT_ITEM && data.Expert) Goals::RecordUseExpert(*data.Expert);
    if (data.PowerUp->IsItem) Goals::AddProgressForAllApplicablePlayerGoals(FulfillmentType::UseLifelines, 1);
}

void GoalUpdater::QuestionComplete(Logic const& logic) {
    if (!logic.ActiveQuestion.ResultCorrect()) return;
    Goals::AddProgressForAllApplicablePlayerGoals(FulfillmentType::CorrectAnswers, 1);
    // Index counts from 0, so the question at Index 4 is rung 5. A goal that stands at 3 is raised
    // to 5, and one already at 7 keeps its better result.
    int const rung = logic.ActiveQuestion.Index + 1;
    for (auto const& goal : PlayerGoalStore::AllActiveOfFulfillmentType(FulfillmentType::CompleteQuestionTier))
        if (goal->Progress < rung) Goals::SetApplyAndLogProgress(goal, rung);
}

void GoalUpdater::GameEnd(Logic const& logic, ResultsData& results) {
    auto const streaks = PlayerStreaksProgress::Instance();
    Goals::AddProgressForAllApplicablePlayerGoals(FulfillmentType::WinCoins,
                                                  results.PlayerRewards.Items.GetTotalAmount(ItemStore::SOFT_CURRENCY));
    Goals::AddProgressForAllApplicablePlayerGoals(FulfillmentType::FinishGame, 1);
    Goals::RecordPlayedOnStage(logic.Mode().Stage()->Reference);
    Goals::SetProgressForAllApplicablePlayerGoals(FulfillmentType::CheckIn, streaks->CurrentDailyGamePlayedStreak);
    Goals::SetProgressForAllApplicablePlayerGoals(FulfillmentType::TopPrizeWinStreak,
                                                  streaks->CurrentTopPrizeWinStreak);
    // With 15 tiers this holds from index 14 on. std::ssize is signed, so an empty list gives -1
    // here instead of a huge number.
    if (logic.GetFinalSafeIndex() >= std::ssize(logic.TierInfos()) - 1)
        Goals::AddProgressForAllApplicablePlayerGoals(FulfillmentType::TopPrizeWin, 1);
    Goals::IncrementGoalsAttemptCount();
    for (auto const& goal : PlayerGoalStore::AllActive()) Goals::ApplyPendingProgress(goal, Goals::LogAppliedProgress);
}

}
