/*
 * Turns what the game reports into goal progress, and hands out, pays and retires goals. A report
 * looks up the active goals of its type, adds to their pending progress and ends in
 * `ApplyPendingProgress`, which applies it, calls back for the log and raises `GoalComplete` when
 * the goal has just been finished. `RecordPlayedOnStage` stops earlier and leaves its progress
 * pending. Handing out, paying and swapping each group their changes in a database transaction,
 * and swapping nests the one of `CreateNewGoals` in its own.
 */
#include "lobby/goals/PlayerGoalHelper.h"

#include "app/Quizora.h"
#include "core/collections/ListExtensions.h"
#include "core/flow/EventManager.h"
#include "core/flow/keys/LobbyKeys.h"
#include "core/time/QzoSystemTime.h"
#include "data/local/Transaction.h"
#include "lobby/experts/PlayerExpert.h"
#include "lobby/goals/GoalPlacementLogic.h"
#include "lobby/goals/OpenedBoxes.h"
#include "lobby/goals/PlayerMetaGoal.h"
#include "player/User.h"
#include "rewards/LateRewards.h"
#include "rewards/TransactionData.h"
#include "services/analytics/reports/ProgressReports.h"

namespace Utilities::PlayerGoalHelper {
namespace {

std::string StartText(Model::PlayerGoal const& goal) { return TimeTools::StringFromDate(goal.StartDate); }
int DifficultyOf(Model::PlayerGoal const& goal) { return goal.GoalModel()->Difficulty; }

std::string PlacementName(Model::PlayerGoal const& goal) {
    auto const placement = goal.GoalPlacementModel();
    return placement ? placement->LoggingReference() : "goal";
}

int OpenGoalsBeside(Model::PlayerGoal const& goal) {
    return static_cast<int>(
        Model::PlayerGoalAssociationLogic(goal.GoalPlacementReference).WhereActiveUnclaimed().size());
}

FulfillmentType TypeOfWonBox(std::string const& box) {
    if (box == ItemStore::BRONZE_BOX) return FulfillmentType::WinBronzeBox;
    if (box == ItemStore::SILVER_BOX) return FulfillmentType::WinSilverBox;
    return box == ItemStore::GOLD_BOX ? FulfillmentType::WinGoldBox : FulfillmentType::None;
}

FulfillmentType TypeOfUsedExpert(Model::Item::Rarities rarity) {
    using Rarities = Model::Item::Rarities;
    // Without this check a rarity out of range would land on some unrelated type below.
    if (rarity < Rarities::Common || rarity > Rarities::Legendary) return FulfillmentType::None;
    // Rests on the order of the enum: the type for a rarity stands as far behind `UseExpert` as
    // the rarity's own number, so one numbered 2 gives `UseExpert` + 2.
    return static_cast<FulfillmentType>(static_cast<int>(FulfillmentType::UseExpert) + static_cast<int>(rarity));
}

}

void AddProgressForAllApplicablePlayerGoals(FulfillmentType type, int amount) {
    for (auto const& goal : PlayerGoalStore::AllActiveOfFulfillmentType(type)) AddApplyAndLogProgress(goal, amount);
}

void SetProgressForAllApplicablePlayerGoals(FulfillmentType type, int value) {
    for (auto const& goal : PlayerGoalStore::AllActiveOfFulfillmentType(type)) SetApplyAndLogProgress(goal, value);
}

void RecordUseExpert(Model::PlayerExpert const& expert) {
    AddProgressForAllApplicablePlayerGoals(TypeOfUsedExpert(expert.Rarity()), 1);
    AddProgressForAllApplicablePlayerGoals(FulfillmentType::UseExpert, 1);
}

void RecordWinGiftBox(std::string const& giftBoxReference) {
    AddProgressForAllApplicablePlayerGoals(TypeOfWonBox(giftBoxReference), 1);
    AddProgressForAllApplicablePlayerGoals(FulfillmentType::WinGiftboxes, 1);
}

void RecordGiftBoxOpening(GiftBoxRewards const& boxes) {
    OpenedBoxes const opened(boxes);
    if (opened.Bronze > 0) AddProgressForAllApplicablePlayerGoals(FulfillmentType::OpenBronzeBox, opened.Bronze);
    if (opened.Silver > 0) AddProgressForAllApplicablePlayerGoals(FulfillmentType::OpenSilverBox, opened.Silver);
    if (opened.Gold > 0) AddProgressForAllApplicablePlayerGoals(FulfillmentType::OpenGoldBox, opened.Gold);
    AddProgressForAllApplicablePlayerGoals(FulfillmentType::OpenGiftboxes, opened.All);
}

void RecordPlayedOnStage(std::string const& stageReference) {
    // `StageReference` is where the player got the goal, so a goal from one stage does not move
    // with games on another.
    for (auto const& goal : PlayerGoalStore::AllActiveOfFulfillmentType(FulfillmentType::PlayGamesOnStage))
        if (goal->StageReference == stageReference) goal->AddPendingProgress(1);
}

void IncrementGoalsAttemptCount() {
    for (auto const& goal : PlayerGoalStore::AllActive()) goal->IncrementGamesPlayedCount();
}

// Comes on top of what is pending already: with 1 noted and an amount of 2, 3 are applied and
// logged as one step. `goal` must not be null here, though `ApplyPendingProgress` would take it.
void AddApplyAndLogProgress(PlayerGoalStore::Goal const& goal, int amount) {
    goal->AddPendingProgress(amount);
    ApplyPendingProgress(goal, LogAppliedProgress);
}

void SetApplyAndLogProgress(PlayerGoalStore::Goal const& goal, int value) {
    // Turns the target into a step that replaces anything pending: at a progress of 3, a value of
    // 5 gives 2, and a value of 2 gives -1, which is applied but not logged. The difference is
    // taken in 64 bits because it can leave the range of `int`.
    goal->SetPendingProgress(Clamped<int>(std::int64_t{value} - goal->Progress));
    ApplyPendingProgress(goal, LogAppliedProgress);
}

void ApplyPendingProgress(PlayerGoalStore::Goal const& goal,
                          std::function<void(ApplyProgressResult const&)> const& onProgress) {
    if (!goal || goal->CurrentPendingProgress == 0) return;
    // Read before applying, so that only the step that crosses the requirement counts as
    // completing: from 4 of 5, a pending 3 ends at 5 and raises `GoalComplete`; a later step finds
    // the goal complete and does not.
    bool const wasComplete = goal->ProgressCompleted();
    int const applied = goal->CurrentPendingProgress;
    goal->ApplyPendingProgress();
    ApplyProgressResult const result{applied, !wasComplete && goal->ProgressCompleted(), goal};
    // The callback comes before the event, so the step is logged before listeners can claim or
    // replace the goal.
    if (applied > 0) SafeInvoke(onProgress, result);
    if (result.JustCompletedGoal) EventManager::Trigger(EventKeys::GoalComplete, result);
}

void CreateNewGoals(Model::GoalPlacement const& placement, std::vector<GoalStore::Row> const& goals,
                    Model::User const& user, DateTime start, DateTime expiration, PlayerStats const& stats) {
    if (goals.empty()) return;
    Com::Tarv::Sqlite::Transaction transaction;
    // Each goal has to fill its record before the next free one is asked for, or two could get the
    // same.
    for (auto const& goal : goals)
        PlayerGoalStore::GetEmptyPlayerGoal()->SetNewGoalAndLog(placement, *goal, user, start, expiration, stats);
    placement.CurrentPlayerData()->SetLastRefreshDate(QzoSystemTime::Now());
    transaction.Commit();
}

static std::optional<GrantedRewards> PayWithStars(Model::PlayerGoal& goal, Model::User& user) {
    // Expiry is not tested, because `PayOwedGoals` comes here with goals whose time is over.
    if (!goal.GoalModel() || !goal.ProgressCompleted() || goal.RewardClaimed) return std::nullopt;
    int const points = goal.GoalModel()->MetaGoalPoints;
    TransactionData data("goal_reward_receive", goal.GoalReference);
    Com::Tarv::Sqlite::Transaction transaction;
    auto granted = goal.ClaimReward(user, data);
    // The points go into the same transaction as the reward. Without an active meta goal they are
    // dropped, and the reward is paid all the same.
    if (auto const meta = points > 0 ? PlayerMetaGoalHelper::GetActiveMetaGoal() : nullptr)
        PlayerMetaGoalHelper::AddProgress(meta->Reference, points);
    transaction.Commit();
    return granted;
}

std::optional<GrantedRewards> ClaimGoal(Model::PlayerGoal& goal, Model::User& user) {
    return goal.IsValid() ? PayWithStars(goal, user) : std::nullopt;
}

void PayOwedGoals() { PayFinishedGoals(ListExtensions::Filter(PlayerGoalStore::All(), &Model::PlayerGoal::IsOwed)); }

void PayFinishedGoals(std::vector<PlayerGoalStore::Goal> const& goals) {
    for (auto const& goal : goals)
        if (auto const granted = PayWithStars(*goal, *Quizora::User)) LateRewards::Add(*granted);
}

void RetireGoalsAndLog(std::vector<PlayerGoalStore::Goal> const& goals) {
    for (auto const& goal : goals) goal->RetireAndLogIfNecessary();
}

void DiscardRefreshGoalAndLog(Model::PlayerGoal& goal, Model::User const& user, DateTime start, DateTime expiration,
                              PlayerStats const& stats) {
    auto const placement = goal.GoalPlacementModel();
    QuizoraLogger::GoalsLogger::Discard(goal.GoalReference, StartText(goal), goal.ProgressRequirement, goal.Progress,
                                        goal.StageReference, PlacementName(goal), DifficultyOf(goal));
    // Picked while the old goal still stands, so that it does not come straight back.
    auto const fresh = placement->PickNextQualifyingGoalCandidates(1, user, stats);
    Com::Tarv::Sqlite::Transaction transaction;
    // Retiring comes before creating, so that the freed record can be the one the new goal takes.
    // If no candidate was found, the old goal goes all the same and none follows it.
    goal.RetireAndLogIfNecessary();
    CreateNewGoals(*placement, fresh, user, start, expiration, stats);
    transaction.Commit();
}

void LogAppliedProgress(ApplyProgressResult const& result) {
    auto const& goal = *result.Goal;
    QuizoraLogger::GoalsLogger::Progress(goal.GoalReference, StartText(goal), goal.ProgressRequirement,
                                         result.ProgressApplied, goal.Progress - result.ProgressApplied,
                                         goal.StageReference, PlacementName(goal), DifficultyOf(goal));
    if (!result.JustCompletedGoal) return;
    QuizoraLogger::GoalsLogger::Complete(goal.GoalReference, StartText(goal), goal.ProgressRequirement,
                                         goal.GamesPlayed, goal.StageReference, PlacementName(goal), DifficultyOf(goal),
                                         OpenGoalsBeside(goal));
}

// To be called once the goal is active: it then counts among the open goals of its placement
// itself, and the 1 is taken off for it. Three open ones, this one included, are logged as 2.
void LogGoalReceived(Model::PlayerGoal const& goal) {
    QuizoraLogger::GoalsLogger::Receive(goal.GoalReference, StartText(goal), goal.ProgressRequirement,
                                        goal.StageReference, PlacementName(goal), DifficultyOf(goal),
                                        OpenGoalsBeside(goal) - 1);
}

// Has to come before the record is freed, since the goal's row is found through `GoalReference`.
void LogGoalEnded(Model::PlayerGoal const& goal) {
    QuizoraLogger::GoalsLogger::End(goal.GoalReference, StartText(goal), goal.ProgressRequirement, goal.Progress,
                                    goal.StageReference, PlacementName(goal), DifficultyOf(goal));
}

}
