/*
 * Shows a player's goal as a row, with extras for meta points, rewarded ads, discarding and the
 * countdown after a claim. Initialize prepares those parts and then hands the common texts and
 * numbers to the base class, whose UpdateState calls come back to the overrides here. Claiming and
 * discarding go through PlayerGoalHelper, and a discard ends with the GoalUpdate event that makes
 * the goals view rebuild its list.
 */
#include "lobby/goals/screens/GoalEntry.h"

#include "app/Quizora.h"
#include "core/flow/keys/LobbyKeys.h"
#include "core/time/QzoSystemTime.h"
#include "core/time/TimeTools.h"
#include "data/settings/ABTests.h"
#include "data/settings/SettingsStore.h"
#include "lobby/goals/GoalPlacementSchedulers.h"
#include "lobby/goals/PlayerGoalHelper.h"
#include "lobby/stages/records/Stage.h"
#include "player/PlayerStats.h"
#include "player/User.h"
#include "rewards/screens/items/ItemAmountDisplay.h"
#include "shop/ads/screens/RewardedAdButtonController.h"
#include "ui/ScreenKit.h"
#include "ui/buttons/JButton.h"
#include "ui/format/TextFormatter.h"
#include "ui/progress/ProgressBar.h"
#include "ui/progress/SimpleClock.h"

template <> struct Describe<GoalEntry> {
    using Base = GoalEntryBase;
    static constexpr std::string_view name = "GoalEntry";
    static constexpr FieldList fields{
        Member<&GoalEntry::metaGoalSection>,
        Member<&GoalEntry::metaPointsText>,
        Member<&GoalEntry::goalActiveSection>,
        Member<&GoalEntry::goalInactiveSection>,
        Member<&GoalEntry::goalInactiveTimer>,
        Member<&GoalEntry::goalRefreshButton>,
        Member<&GoalEntry::goalRefreshButtonBackground>,
        Member<&GoalEntry::rewardedAdButton>,
    };
};
template struct Registered<GoalEntry>;

// Counts from the placement's last refresh to the scheduler's next one. It is also handed to the
// clock as a function, so the time can be worked out again later.
static TimeSpan RetentionGoalInactiveTimer() {
    DateTime const last = GoalPlacementStore::DailyGoalPlacement()->CurrentPlayerData()->LastRefreshDate;
    return TimeTools::TimeUntil(
        Model::GoalPlacementSchedulerStore::CoreDailyGoalPlacementScheduler()->NextRefreshTime(last));
}

// The goal, its type and the ad button must be ready before the base's Initialize, because that
// ends in the virtual UpdateState, which uses all three.
void GoalEntry::Initialize(PlayerGoalStore::Goal const& goal) {
    shownGoal = goal;
    auto const row = goal->GoalModel();
    type = row->Type;
    // Needs both the running test and a positive number of points; a goal worth 0 points hides the
    // section.
    metaGoalSection->SetActive(ABTests::IsActive(ABTests::GOAL_COMPLETION_REWARD) && row->MetaGoalPoints > 0);
    metaPointsText->SetText(NumberText(row->MetaGoalPoints));
    rewardedAdButton->Owner().SetActive(AsksForAds());
    if (AsksForAds())
        rewardedAdButton->Initialize("daily_goal", "goal_panel", [] { EventManager::Trigger(EventKeys::GoalUpdate); });

    // Stays null for other types and for a stage that the store lacks; the texts are then
    // formatted without a stage name.
    auto const stage =
        type == Model::Goal::FulfillmentType::PlayGamesOnStage ? StageStore::Get(goal->StageReference) : nullptr;
    int const required = goal->ProgressRequirement;
    GoalEntryBase::Initialize({.Name = stage ? Format(row->Name(), {stage->Name()}) : row->Name(),
                               .Description = stage ? Format(row->Description(), {required, stage->Name()})
                                                    : Format(row->Description(), {TextFormatter::Commas(required)}),
                               .IconName = NameOf(type),
                               .Reward = row->FirstReward(),
                               .Progress = goal->Progress,
                               .ProgressRequirement = required,
                               .ProgressLastSeen = goal->ProgressLastSeen});
    InitializeRefreshButton();
}

// Falls back to the goal given to Initialize when the store no longer holds its reference, so
// callers always get a record.
Model::PlayerGoal& GoalEntry::PlayerGoalData() const {
    auto const current = PlayerGoalStore::Get(shownGoal->Reference);
    return current ? *current : *shownGoal;
}

// Hides the ad button as soon as the goal is complete, without waiting for the bar's animation to
// end.
void GoalEntry::UpdateProgress(bool animated, Callback onComplete) {
    GoalEntryBase::UpdateProgress(animated, std::move(onComplete));
    if (AsksForAds() && PlayerGoalData().ProgressCompleted()) rewardedAdButton->ToggleForceHidden(true);
}

// The base must run first: it switches the disabled claim button on when nothing is claimable, and
// the last line here takes that back for ad goals.
void GoalEntry::UpdateState() {
    GoalEntryBase::UpdateState();
    goalActiveSection->SetActive(!IsInactive());
    goalInactiveSection->SetActive(IsInactive());
    if (IsInactive()) {
        goalInactiveTimer->Initialize(RetentionGoalInactiveTimer);
        // Sets the text at once, before the clock starts ticking.
        goalInactiveTimer->SetText(RetentionGoalInactiveTimer());
        goalInactiveTimer->StartTicking();
    }
    if (!AsksForAds()) return;
    // The ad button remains while the goal is active and short of its target.
    rewardedAdButton->ToggleForceHidden(!PlayerGoalData().IsActive() || PlayerGoalData().ProgressCompleted());
    DisabledClaimButton().SetActive(false);
}

// Without the retention test a claimed goal does not count as inactive, and no countdown appears.
bool GoalEntry::IsInactive() const { return ABTests::IsActive(ABTests::RETENTION_GOALS) && GetCompleted(); }

// Three conditions: the target is reached, the reward is still there, and the player has seen the
// progress. The last becomes true through UpdateProgress.
bool GoalEntry::GetRewardClaimable() const {
    auto const& goal = PlayerGoalData();
    return goal.ProgressCompleted() && !goal.RewardClaimed && !goal.HasUnseenProgress();
}

bool GoalEntry::GetCompleted() const { return PlayerGoalData().ProgressCompleted() && PlayerGoalData().RewardClaimed; }

std::optional<GrantedRewards> GoalEntry::ClaimRewards() {
    return Utilities::PlayerGoalHelper::ClaimGoal(PlayerGoalData(), *Quizora::User);
}

void GoalEntry::InitializeRefreshButton() {
    bool const offered =
        shownGoal->GoalModel()->IsRetentionGoal() && SettingsStore::GetBool(Model::Settings::GOALS_REFRESH_BUTTON);
    goalRefreshButton->SetActive(offered);
    if (!offered) return;
    // A goal that cannot be discarded keeps its button, but dimmed to half and without response.
    goalRefreshButton->SetInteractable(shownGoal->CanBeDiscarded());
    goalRefreshButtonBackground->SetAlpha(shownGoal->CanBeDiscarded() ? 1 : 0.5f);
    goalRefreshButton->SetAction([this] { DiscardAndRefreshRetentionGoal(); });
}

void GoalEntry::DiscardAndRefreshRetentionGoal() {
    // Taken once, so that the new goal's end and the discard itself rest on the same moment.
    DateTime const now = QzoSystemTime::Now();
    DateTime const end =
        Model::GoalPlacementSchedulerStore::DailyRetentionGoalPlacementScheduler()->CalculateGoalExpirationDate(now);
    Utilities::PlayerGoalHelper::DiscardRefreshGoalAndLog(PlayerGoalData(), *Quizora::User, now, end,
                                                          *PlayerStats::GetUserInstance());
    // Comes last, because the goals view answers by clearing the list that holds this row.
    EventManager::Trigger(EventKeys::GoalUpdate);
}
