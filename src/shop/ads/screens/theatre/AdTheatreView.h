// The page of the ad theatre: the bonus for watching everything, and below it the day's goals.
#pragma once
#include "core/time/TimeSpan.h"
#include "lobby/screens/home/HomeSubView.h"
#include "rewards/records/ItemAmountWithData.h"

class AdTheatreGoalEntry;
class ItemAmountDisplay;
class JButton;
class ProgressBar;
class ScrollList;

namespace View {

class SimpleClock;

class AdTheatreView : public HomeSubView {
public:
    enum class MetaGoalLook { InProgress, Claimable, Completed };

    void SetActions(Callback close, Callback info, Callback shop, Callback shown);
    void OnShown() override { SafeInvoke(onShown); }

    void SetMetaGoal(std::optional<Model::ItemAmountWithData> const& reward, Callback claim);
    void DisplayMetaGoal(MetaGoalLook look);
    ProgressBar& MetaGoalProgressBarComponent() const { return *metaGoalProgressBar; }
    SceneObject& MetaGoalRewardRectTransform() const;

    void DisplayNextGoalCountdownTimer(std::function<TimeSpan()> timeRemaining);

    // Empties the list; without goals to come it says that all is done.
    void ResetGoals(bool anyLeft);
    AdTheatreGoalEntry& InstantiateNewGoal();

private:
    friend struct Describe<AdTheatreView>;

    Ref<JButton> backButton;
    Ref<JButton> infoButton;
    Ref<JButton> shopButton;
    Ref<SceneObject> metaGoalTitle;
    Ref<ProgressBar> metaGoalProgressBar;
    Ref<JButton> metaGoalClaimButton;
    Ref<ItemAmountDisplay> metaGoalReward;
    Ref<SceneObject> metaGoalCompletedContainer;
    Ref<SimpleClock> nextGoalCountdown;
    Ref<ScrollList> goalList;
    Ref<SceneObject> goalsComplete;
    Callback onShown;
};

}
