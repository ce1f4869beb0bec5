/*
 * Lays out the goals of a card as tiles and shows the name, description and reward of the tapped
 * one below. Initialize has to come first, as SetCardGridInteractability works on the tiles it
 * made. A tap returns through the callback given to the tile.
 */
#include "events/bingo/screens/CardGridController.h"

#include "engine/layout/GridGroup.h"
#include "rewards/screens/items/ItemAmountDisplay.h"
#include "ui/ScreenKit.h"
#include "ui/instantiators/MultiPrefabInstantiator.h"

template <> struct Describe<CardGridController> {
    using Self = CardGridController;
    static constexpr std::string_view name = "CardGridController";
    static constexpr FieldList fields{
        Member<&Self::cardGrid>,
        Member<&Self::goalTileInstantiator>,
        Member<&Self::rewardDisplay>,
        Member<&Self::highlightedGoalTitle>,
        Member<&Self::highlightedGoalDescription>,
        Member<&Self::hint>,
    };
};
template struct Registered<CardGridController>;

void CardGridController::Initialize(Model::BingoCards const& card, Callback updateView) {
    // The panel calls this again after a claim, so the former card's tiles and texts have to go
    // first.
    goalTileInstantiator->DestroyAllObjects();
    goalTiles.clear();
    highlightedGoalTitle->SetText("");
    highlightedGoalDescription->SetText("");
    rewardDisplay->SetActive(false);
    // The goals are listed row by row, so with as many columns as RowLength, 9 goals in rows of 3
    // fill three lines.
    cardGrid->SetColumns(card.RowLength);
    for (auto const& reference : card.CardGridReference) {
        auto const goal = PlayerBingoGoalEventGoalProgressStore::GetBingoEventGoalProgressByReference(reference);
        // A goal without progress gets no tile.
        if (!goal) continue;
        auto* const tile = goalTileInstantiator->InstantiateOneOfMany<GoalTile>();
        tile->Initialize(
            goal, [this](GoalTile& tapped) { UpdateCurrentlySelectedGoalToNewGoal(tapped); }, updateView);
        goalTiles.emplace_back(*tile);
    }
}

void CardGridController::SetCardGridInteractability(bool interactable) {
    hint->SetActive(interactable);
    for (auto const& tile : goalTiles) tile->SetTileInteractability(interactable);
}

void CardGridController::UpdateCurrentlySelectedGoalToNewGoal(GoalTile& tile) {
    if (currentlySelectedGoal) currentlySelectedGoal->SetTileAsUnselected();
    currentlySelectedGoal = tile;
    // A claimed tile keeps its look, but its name, description and reward are still shown.
    tile.SetTileAsSelected();
    highlightedGoalTitle->SetText(tile.GoalName());
    highlightedGoalDescription->SetText(tile.GoalDescription());
    hint->SetActive(false);
    rewardDisplay->SetActive(true);
    rewardDisplay->Initialize(tile.GoalReward(), {.HideAmountTextIfOneOrLess = true});
}
