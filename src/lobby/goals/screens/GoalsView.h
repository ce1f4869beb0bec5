// The page of the goals: the day's under the week's meta goal on one tab, the achievements on the other.
#pragma once
#include "engine/frame/Routine.h"
#include "engine/values/Describe.h"
#include "lobby/goals/PlayerGoal.h"
#include "lobby/screens/home/HomeSubView.h"

class JButton;
class MetaGoalView;
class NotificationBadge;
class ScrollList;
class Text;
namespace View {
class SimpleClock;
class TabButton;
}

class GoalsView : public HomeSubView {
public:
    enum class GoalType { GOALS, ACHIEVEMENTS };

    void Initialize(Callback close);
    // Runs once, when the page is left.
    void SetOnComplete(Callback action) { onComplete = std::move(action); }
    // The achievements, when one can be claimed and the goals have no news.
    static GoalType GetInitialGoalType();
    void ChangeGoalType(GoalType type);

    void OnShown() override;
    void OnHidden() override;
    void OnClosed() override { SafeInvoke(std::exchange(onComplete, {})); }

private:
    friend struct Describe<GoalsView>;
    static std::vector<PlayerGoalStore::Goal> GoalsToList();
    void Refresh();
    void RefreshHeader();
    void ListGoals();
    void ListAchievements();
    bool RollOverIsDue() const;
    Routine WatchForRollOver();

    Ref<JButton> closeButton;
    Ref<View::TabButton> goalsTabButton;
    Ref<View::TabButton> achievementsTabButton;
    Ref<NotificationBadge> achievementsBadge;
    Ref<SceneObject> tabSectionDescriptionSection;
    Ref<Text> goalsTabDescription;
    Ref<View::SimpleClock> timer;
    Ref<MetaGoalView> metaGoalView;
    Ref<ScrollList> scrollList;
    Ref<SceneObject> allDone;

    Callback onComplete;
    GoalType currentGoalType = GoalType::GOALS;
    RoutineHandle rollOverWatch;
};
