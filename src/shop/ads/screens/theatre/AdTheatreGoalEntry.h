// One goal of the ad theatre: its reward, how many ads are still to watch, and the button to watch or to claim.
#pragma once
#include "core/Callback.h"
#include "engine/frame/Event.h"
#include "engine/objects/Component.h"

template <class T> struct Describe;
class ItemAmountDisplay;
class JButton;
class ProgressBar;
class RewardedAdButtonController;
class Text;
namespace Model {
struct PlayerGoal;
}

class AdTheatreGoalEntry : public Component {
public:
    void Initialize(Model::PlayerGoal const& goal, std::string const& placementReference, std::string location,
                    Callback onAdViewed, Callback onClaim);
    // Every tap, also when no ad can play.
    Event<>& WatchAdButtonHitEvent() const;
    SceneObject& RewardRectTransform() const;

    void DisplayGoalInProgress();
    void DisplayGoalClaimable();
    void HideAllButtons();
    void AnimateGoalProgress(int progress, Callback onComplete);

private:
    friend struct Describe<AdTheatreGoalEntry>;

    Ref<SceneObject> glowingBackground;
    Ref<ItemAmountDisplay> reward;
    Ref<Text> description;
    Ref<ProgressBar> progressBar;
    Ref<RewardedAdButtonController> watchAdButton;
    Ref<JButton> claimRewardButton;
};
