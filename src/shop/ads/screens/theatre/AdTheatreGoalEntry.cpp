/*
 * Draws one goal as a row with its prize, item name, progress bar and two buttons, and leaves the
 * choice of state to its caller. Initialize has to come first, since it sets the bar to the
 * progress the player has already seen; the caller then picks a display state and may run the bar
 * on to newer progress. Taps go back out through the callbacks and the button's hit event.
 */
#include "shop/ads/screens/theatre/AdTheatreGoalEntry.h"

#include "lobby/goals/PlayerGoal.h"
#include "rewards/ItemNames.h"
#include "rewards/screens/items/ItemAmountDisplay.h"
#include "shop/ads/screens/RewardedAdButtonController.h"
#include "ui/ScreenKit.h"
#include "ui/buttons/JButton.h"
#include "ui/progress/ProgressBar.h"

template <> struct Describe<AdTheatreGoalEntry> {
    static constexpr std::string_view name = "AdTheatreGoalEntry";
    static constexpr FieldList fields{
        Member<&AdTheatreGoalEntry::glowingBackground>, Member<&AdTheatreGoalEntry::reward>,
        Member<&AdTheatreGoalEntry::description>,       Member<&AdTheatreGoalEntry::progressBar>,
        Member<&AdTheatreGoalEntry::watchAdButton>,     Member<&AdTheatreGoalEntry::claimRewardButton>,
    };
};
template struct Registered<AdTheatreGoalEntry>;

void AdTheatreGoalEntry::Initialize(Model::PlayerGoal const& goal, std::string const& placementReference,
                                    std::string location, Callback onAdViewed, Callback onClaim) {
    progressBar->Initialize(static_cast<float>(goal.ProgressRequirement));
    // Starts at what the player last saw, not at the current progress, so that AnimateGoalProgress
    // has a way to run: with 2 of 5 seen and 3 reached, it moves from 2 to 3.
    progressBar->SetProgress(static_cast<float>(goal.ProgressLastSeen));
    auto const prize = goal.GoalModel()->FirstReward();
    auto const item = prize ? ItemStore::Get(prize->ItemReference) : nullptr;
    reward->Initialize(prize);
    // A goal without a reward, or whose item isn't in the store, gets an empty text.
    description->SetText(item ? ItemNameHelper::GetItemName(*item) : "");
    watchAdButton->Initialize(placementReference, std::move(location), std::move(onAdViewed));
    claimRewardButton->SetAction(std::move(onClaim));
}

Event<>& AdTheatreGoalEntry::WatchAdButtonHitEvent() const { return watchAdButton->ButtonHitEvent; }

SceneObject& AdTheatreGoalEntry::RewardRectTransform() const { return reward->ItemLayoutRect().Owner(); }

void AdTheatreGoalEntry::DisplayGoalInProgress() {
    glowingBackground->SetActive(false);
    claimRewardButton->SetActive(false);
    watchAdButton->ToggleForceHidden(false);
}

void AdTheatreGoalEntry::DisplayGoalClaimable() {
    glowingBackground->SetActive(true);
    claimRewardButton->SetActive(true);
    watchAdButton->ToggleForceHidden(true);
}

// The glow keeps whatever state the last display call gave it.
void AdTheatreGoalEntry::HideAllButtons() {
    claimRewardButton->SetActive(false);
    watchAdButton->ToggleForceHidden(true);
}

void AdTheatreGoalEntry::AnimateGoalProgress(int progress, Callback onComplete) {
    progressBar->AnimateProgress(static_cast<float>(progress), 0.5f, {}, std::move(onComplete));
}
