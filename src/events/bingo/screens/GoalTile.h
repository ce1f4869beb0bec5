// A goal on the bingo card.
#pragma once
#include "core/Callback.h"
#include "engine/objects/Component.h"
#include "events/bingo/PlayerBingoGoalEventGoalProgress.h"

class Image;
class ItemAmountDisplay;
class JButton;
class ProgressBar;
class RewardedAdButtonController;
class Text;
struct Sprite;
template <class T> struct Describe;

class GoalTile : public Component {
public:
    using Goal = PlayerBingoGoalEventGoalProgressStore::Goal;

    // `updateView` runs when an ad watched here has completed the goal.
    void Initialize(Goal const& goal, std::function<void(GoalTile&)> onClickAction, Callback updateView);

    std::string GoalName() const;
    std::string GoalDescription() const;
    Model::ItemAmountWithData const& GoalReward() const { return row->Reward; }

    // These two leave a claimed goal as it is.
    void SetTileAsSelected() { ShowOpen(selectedBackground); }
    void SetTileAsUnselected() { ShowOpen(unselectedBackground); }
    void SetTileInteractability(bool interactable);

private:
    friend struct Describe<GoalTile>;

    void SetTileAsCompleted();
    void ShowOpen(std::shared_ptr<Sprite const> const& background);
    void OnAdWatched() const;
    bool AsksForAds() const { return row->GoalType == Model::BingoGoals::BingoGoalTypes::WatchAd; }

    Ref<Text> goalTitleText;
    Ref<ProgressBar> progressBar;
    Ref<ItemAmountDisplay> rewardDisplay;
    Ref<ItemAmountDisplay> rewardAboveAd; // takes its place where an ad can be watched
    Ref<Image> backgroundImage;
    Ref<JButton> fullTileButton;
    Ref<RewardedAdButtonController> watchAdButton;
    std::shared_ptr<Sprite const> unselectedBackground;
    std::shared_ptr<Sprite const> selectedBackground;
    std::shared_ptr<Sprite const> completeBackground;
    Ref<SceneObject> checkmark;
    Ref<SceneObject> starBackground;

    BingoGoalsStore::Row row;
    int requirement = 0;
    Callback updateView;
    bool wasAlreadyCompleted = false;
};
