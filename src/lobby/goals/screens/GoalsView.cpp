/*
 * Runs the page with two tabs, goals and achievements. Showing the page, changing tabs and the
 * GoalUpdate event all lead to Refresh, which updates the schedulers, empties the list and builds
 * the rows of the current tab anew. While the page is open, a routine checks once a second whether
 * a day or week has ended and raises the same event. Initialize has to come first, as it connects
 * the buttons, the timer and the listener.
 */
#include "lobby/goals/screens/GoalsView.h"

#include "app/Quizora.h"
#include "core/flow/keys/LobbyKeys.h"
#include "data/settings/ABTests.h"
#include "lobby/goals/GoalPlacementLogic.h"
#include "lobby/goals/GoalPlacementSchedulers.h"
#include "lobby/goals/PlayerAchievementStore.h"
#include "lobby/goals/screens/AchievementEntry.h"
#include "lobby/goals/screens/GoalEntry.h"
#include "lobby/goals/screens/MetaGoalView.h"
#include "lobby/screens/navigation/TabButton.h"
#include "player/PlayerStats.h"
#include "player/User.h"
#include "rewards/screens/reveal/LateRewardsReveal.h"
#include "ui/ScreenKit.h"
#include "ui/buttons/JButton.h"
#include "ui/buttons/NotificationBadge.h"
#include "ui/lists/ScrollList.h"
#include "ui/progress/SimpleClock.h"

template <> struct Describe<GoalsView> {
    static constexpr std::string_view name = "GoalsView";
    static constexpr FieldList fields{
        Member<&GoalsView::closeButton>,
        Member<&GoalsView::goalsTabButton>,
        Member<&GoalsView::achievementsTabButton>,
        Member<&GoalsView::achievementsBadge>,
        Member<&GoalsView::tabSectionDescriptionSection>,
        Member<&GoalsView::goalsTabDescription>,
        Member<&GoalsView::timer>,
        Member<&GoalsView::metaGoalView>,
        Member<&GoalsView::scrollList>,
        Member<&GoalsView::allDone>,
    };
};
template struct Registered<GoalsView>;

static TimeSpan TimeLeftForDailyGoals() {
    return GoalPlacementStore::DailyGoalPlacement()->TimeUntilAtLeastOnePlayerGoalExpires();
}

void GoalsView::Initialize(Callback close) {
    closeButton->SetAction(std::move(close));
    goalsTabButton->SetAction([this] { ChangeGoalType(GoalType::GOALS); });
    achievementsTabButton->SetAction([this] { ChangeGoalType(GoalType::ACHIEVEMENTS); });
    timer->Initialize(TimeLeftForDailyGoals);
    metaGoalView->Initialize();
    // The listener stays while the page is hidden, but then does nothing; OnShown refreshes
    // anyway.
    Listen(EventKeys::GoalUpdate, [this] {
        if (IsShown) Refresh();
    });
}

// Opens on the achievements when one can be claimed, unless a daily goal has progress that the
// player has not seen: that goes first.
GoalsView::GoalType GoalsView::GetInitialGoalType() {
    bool const waits = PlayerAchievementStore::NumberOfAchievementsWithClaimableRewards() > 0;
    return waits && !GoalPlacementStore::DailyGoalPlacement()->HasPlayerGoalWithUnseenProgress()
               ? GoalType::ACHIEVEMENTS
               : GoalType::GOALS;
}

void GoalsView::ChangeGoalType(GoalType type) {
    // Stores the new tab and compares the old one in a single step. Pressing the current tab again
    // neither rebuilds the list nor moves it.
    if (std::exchange(currentGoalType, type) == type) return;
    Refresh();
    scrollList->ResetScrollPositionOnFrameEnd();
}

void GoalsView::OnShown() {
    for (auto const& placement : GoalPlacementStore::AllActiveCore())
        placement->CurrentPlayerData()->RecordGoalIntroducedToUser();
    // Set directly and not through ChangeGoalType, which would skip the refresh if the page
    // reopened on the tab it was left on.
    currentGoalType = GetInitialGoalType();
    Refresh();
    scrollList->ResetScrollPositionOnFrameEnd();
    // Started after the first refresh; OnHidden stops it, as the routine has no end of its own.
    rollOverWatch = StartRoutine(WatchForRollOver());
}

void GoalsView::OnHidden() {
    rollOverWatch.Stop();
    timer->StopTicking();
}

// What is on show.

void GoalsView::Refresh() {
    // Must precede the listing, so that the rows come from goals the schedulers have just brought
    // up to date.
    Model::GoalPlacementSchedulerStore::Update(Model::GoalPlacementSchedulerStore::CoreSchedulers());
    LateRewardsReveal::Show();
    scrollList->Clear();
    currentGoalType == GoalType::GOALS ? ListGoals() : ListAchievements();
    // Judged after the rows were added, and for goals alone: an empty achievements tab shows no
    // such notice.
    allDone->SetActive(currentGoalType == GoalType::GOALS && scrollList->ItemCount() == 0);
    RefreshHeader();
}

void GoalsView::RefreshHeader() {
    bool const goals = currentGoalType == GoalType::GOALS;
    // Without the retention test the daily goals run out by the clock, so a time limit is worth
    // showing.
    bool const expire = ABTests::IsInactive(ABTests::RETENTION_GOALS);
    bool const meta = goals && ABTests::IsActive(ABTests::GOAL_COMPLETION_REWARD);
    goalsTabButton->SetSelected(goals);
    achievementsTabButton->SetSelected(!goals);
    achievementsBadge->SetCount(PlayerAchievementStore::NumberOfAchievementsWithClaimableRewards());

    metaGoalView->Owner().SetActive(meta);
    // The meta goal view is told whether goals expire, because the page's own timer is hidden
    // while that view is on.
    if (meta) metaGoalView->Refresh(expire);
    tabSectionDescriptionSection->SetActive(!meta);
    goalsTabDescription->SetText(
        TranslationStore::GetText(goals ? "goals_tab.description" : "achievements_tab.description"));
    // Shown for expiring goals without a meta goal. When it is off, it also stops ticking.
    timer->Owner().SetActive(goals && expire && !meta);
    timer->Owner().ActiveSelf() ? timer->StartTicking() : timer->StopTicking();
}

std::vector<PlayerGoalStore::Goal> GoalsView::GoalsToList() {
    auto const own = GoalPlacementStore::DailyGoalPlacement()->AssociatedPlayerGoals();
    // Retention goals stay listed after their claim, since their row becomes the countdown;
    // otherwise claimed goals drop out.
    auto goals = ABTests::IsActive(ABTests::RETENTION_GOALS) ? own.WhereActive() : own.WhereActiveUnclaimed();
    bool const claimableFirst = ABTests::IsActive(ABTests::SHOW_COMPLETED_GOALS);
    // Sorts downwards by claimable, then priority. With the test on, a claimable goal of priority
    // 1 stands above an unclaimable one of priority 5; with it off, the 5 comes first. Equal goals
    // keep their order.
    std::ranges::stable_sort(goals, std::greater(), [&](auto const& goal) {
        return std::pair(claimableFirst && goal->CanClaimReward(), goal->GoalModel()->Priority);
    });
    return goals;
}

void GoalsView::ListGoals() {
    bool countdownIsShown = false;
    for (auto const& goal : GoalsToList()) {
        auto* const entry = scrollList->AddItem<GoalEntry>(nullptr, "goals");
        entry->Initialize(goal);
        // Goals with nothing new skip this and stay as Initialize drew them.
        if (entry->HasUnseenProgress()) entry->UpdateProgress(true);
        // One countdown stands for all retention goals that were claimed.
        if (entry->IsInactive() && std::exchange(countdownIsShown, true)) entry->Owner().SetActive(false);
    }
}

void GoalsView::ListAchievements() {
    // Turns a check on a reference into a filter over the enabled and visible achievements.
    auto const those = [](bool (*holds)(std::string const&)) {
        return AchievementStore::AllEnabledAndVisible([holds](auto const& one) { return holds(one.Reference); });
    };
    auto const addAchievementEntries = [this](std::vector<AchievementStore::Row> const& achievements) {
        for (auto const& achievement : achievements) {
            auto* const entry = scrollList->AddItem<AchievementEntry>(nullptr, "achievements");
            entry->Initialize(*achievement);
            // Goes straight to the present value and records it as seen, so a waiting reward can
            // be claimed immediately.
            entry->UpdateProgress(false);
        }
    };
    // Claimable ones come first, then those in progress, and finished ones below the divider.
    addAchievementEntries(those(PlayerAchievementStore::IsClaimable));
    addAchievementEntries(those(PlayerAchievementStore::NeitherCompleteNorClaimable));
    auto const finished = those(PlayerAchievementStore::IsCompleteAndClaimed);
    if (!finished.empty()) scrollList->AddItem<SceneObject>(nullptr, "divider");
    addAchievementEntries(finished);
}

// The end of the day, and of the week.

Routine GoalsView::WatchForRollOver() {
    for (;;) {
        // Waits at the top of the loop, so the continue below still pauses for a second before the
        // next check.
        co_await Seconds(1);
        if (currentGoalType != GoalType::GOALS) continue;
        // The meta goal view is asked only while it is on; if its time is up, the daily check is
        // not needed.
        bool const newWeek = metaGoalView->Owner().ActiveSelf() && metaGoalView->EmptyIfTimeIsUp();
        if (newWeek || RollOverIsDue()) EventManager::Trigger(EventKeys::GoalUpdate);
    }
}

bool GoalsView::RollOverIsDue() const {
    // Zero or less means that a daily goal has run out. With the retention test on, the scheduler
    // decides from the user and their statistics.
    if (ABTests::IsInactive(ABTests::RETENTION_GOALS)) return TimeLeftForDailyGoals() <= TimeSpan();
    return Model::GoalPlacementSchedulerStore::CoreDailyGoalPlacementScheduler()->IsReadyForUpdate(
        *Quizora::User, *PlayerStats::GetUserInstance());
}
