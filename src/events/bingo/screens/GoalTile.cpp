/*
 * Draws one goal of a card and passes on its taps. Initialize keeps the goal's row and
 * requirement, from which the texts and the reward are later read. A tile is either completed, and
 * stays so, or open; an open one switches between the selected and unselected background.
 */
#include "events/bingo/screens/GoalTile.h"

#include "events/bingo/PlayerBingoGoalEventGoalProgressUpdater.h"
#include "rewards/screens/items/ItemAmountDisplay.h"
#include "shop/ads/screens/RewardedAdButtonController.h"
#include "ui/ScreenKit.h"
#include "ui/buttons/JButton.h"
#include "ui/format/TextFormatter.h"
#include "ui/progress/ProgressBar.h"

template <> struct Describe<GoalTile> {
    using Self = GoalTile;
    static constexpr std::string_view name = "GoalTile";
    static constexpr FieldList fields{
        Member<&Self::goalTitleText>,      Member<&Self::progressBar>,
        Member<&Self::rewardDisplay>,      Member<&Self::rewardAboveAd>,
        Member<&Self::backgroundImage>,    Member<&Self::fullTileButton>,
        Member<&Self::watchAdButton>,      Member<&Self::unselectedBackground>,
        Member<&Self::selectedBackground>, Member<&Self::completeBackground>,
        Member<&Self::checkmark>,          Member<&Self::starBackground>,
    };
};
template struct Registered<GoalTile>;

void GoalTile::Initialize(Goal const& goal, std::function<void(GoalTile&)> onClickAction, Callback onUpdate) {
    // Has to be set before the rest: GoalName and AsksForAds both read it.
    row = goal->BingoGoalEventGoal();
    requirement = goal->CompletionRequirement;
    updateView = std::move(onUpdate);
    goalTitleText->SetText(GoalName());
    progressBar->Initialize(static_cast<float>(requirement));
    progressBar->SetProgress(static_cast<float>(goal->CurrentGoalProgress));
    // Only the display that fits the goal is switched on and filled.
    auto& reward = AsksForAds() ? rewardAboveAd : rewardDisplay;
    reward->Owner().SetActive(true);
    reward->Initialize(row->Reward, {.HideAmountTextIfOneOrLess = true});
    if (AsksForAds()) watchAdButton->Initialize("bingo_goals", "bingo_card", [this] { OnAdWatched(); });
    fullTileButton->SetAction([this, onClickAction] { onClickAction(*this); });
    // Comes last, because a claimed goal hides the bar and the reward display that were set up
    // above.
    goal->IsGoalClaimed ? SetTileAsCompleted() : SetTileAsUnselected();
}

std::string GoalTile::GoalName() const { return TranslationStore::GetText(row->GoalNameReference); }

std::string GoalTile::GoalDescription() const {
    return TranslationStore::Format(row->GoalDescriptionReference, {TextFormatter::Commas(requirement)});
}

void GoalTile::SetTileAsCompleted() {
    // From here on ShowOpen returns at once, so selecting the tile can't bring back the bar or the
    // button.
    wasAlreadyCompleted = true;
    checkmark->SetActive(true);
    starBackground->SetActive(true);
    progressBar->Owner().SetActive(false);
    watchAdButton->Owner().SetActive(false);
    // Both displays are hidden, so there is no need to ask which one was in use.
    rewardDisplay->Owner().SetActive(false);
    rewardAboveAd->Owner().SetActive(false);
    backgroundImage->SetSprite(completeBackground);
    goalTitleText->SetTint(Color());
}

// Shared by the selected and the unselected look, which differ only in the background. The bar and
// the ad button exclude each other: the goal's type decides which is shown.
void GoalTile::ShowOpen(std::shared_ptr<Sprite const> const& background) {
    if (wasAlreadyCompleted) return;
    checkmark->SetActive(false);
    starBackground->SetActive(false);
    progressBar->Owner().SetActive(!AsksForAds());
    watchAdButton->Owner().SetActive(AsksForAds());
    backgroundImage->SetSprite(background);
}

void GoalTile::SetTileInteractability(bool interactable) { fullTileButton->SetInteractable(interactable); }

void GoalTile::OnAdWatched() const {
    PlayerBingoGoalEventGoalProgressUpdater::UpdateWatchAdGoal();
    // Looked up again after the update, to judge the goal by its new count.
    auto const goal = PlayerBingoGoalEventGoalProgressStore::GetBingoEventGoalProgressByReference(row->Reference);
    // An ad that leaves the goal short refreshes nothing. The callback may lead to the grid being
    // rebuilt and this tile destroyed, so nothing of the tile should be used after it.
    if (goal && goal->IsGoalClaimable()) SafeInvoke(updateView);
}
