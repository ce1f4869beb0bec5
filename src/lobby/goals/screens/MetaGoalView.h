// The week's goal above the day's: the points that claimed goals have brought, and the reward that they lead to.
#pragma once
#include "engine/objects/Component.h"
#include "lobby/goals/PlayerMetaGoal.h"

class ItemAmountDisplay;
class JButton;
class ProgressBar;
class Text;
namespace View {
class SimpleClock;
}

class MetaGoalView : public Component {
public:
    void Initialize();
    void Refresh(bool showTimer);
    // True when the week is over, and the next one has to begin.
    bool EmptyIfTimeIsUp();

    void OnDisable() override;

private:
    friend struct Describe<MetaGoalView>;
    void ShowTimers(bool showTimer);
    void ShowProgress(Model::PlayerMetaGoal const& goal);
    void SetMetaGoalClaimable(bool claimable);
    void ClaimMetaGoalRewards();

    Ref<SceneObject> activeSection;
    Ref<SceneObject> allRewardsEarnedSection;
    Ref<View::SimpleClock> timer;
    Ref<Text> titleText;
    Ref<ProgressBar> progressBar;
    Ref<JButton> claimButton;
    Ref<ItemAmountDisplay> rewardDisplay;
    Ref<SceneObject> bottomSection;
    Ref<View::SimpleClock> bottomTimer;
    bool initialProgressSet = false;
};
