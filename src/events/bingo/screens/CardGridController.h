// The goals of a bingo card, and below them what the tapped one asks for.
#pragma once
#include "events/bingo/screens/GoalTile.h"

class GridGroup;
namespace Utilities {
class MultiPrefabInstantiator;
}
namespace View {
class ItemDisplay;
}

class CardGridController : public Component {
public:
    void Initialize(Model::BingoCards const& card, Callback updateView);
    void SetCardGridInteractability(bool interactable);

private:
    friend struct Describe<CardGridController>;

    void UpdateCurrentlySelectedGoalToNewGoal(GoalTile& tile);

    Ref<GridGroup> cardGrid;
    Ref<Utilities::MultiPrefabInstantiator> goalTileInstantiator;
    Ref<ItemAmountDisplay> rewardDisplay;
    Ref<Text> highlightedGoalTitle;
    Ref<Text> highlightedGoalDescription;
    Ref<SceneObject> hint; // until a goal is tapped

    Ref<GoalTile> currentlySelectedGoal;
    std::vector<Ref<GoalTile>> goalTiles;
};
