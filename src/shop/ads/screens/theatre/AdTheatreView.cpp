/*
 * Holds the widgets of the page and switches them between states without knowing any goal rules.
 * SetActions wires the buttons and the callback that OnShown runs, so it belongs before the page
 * appears. The bonus is set up in two steps, its reward and claim action through SetMetaGoal and
 * its look through DisplayMetaGoal. Goals are rebuilt rather than updated: ResetGoals empties the
 * list, then InstantiateNewGoal adds one entry per call.
 */
#include "shop/ads/screens/theatre/AdTheatreView.h"

#include "rewards/screens/items/ItemAmountDisplay.h"
#include "shop/ads/screens/theatre/AdTheatreGoalEntry.h"
#include "ui/ScreenKit.h"
#include "ui/buttons/JButton.h"
#include "ui/lists/ScrollList.h"
#include "ui/progress/ProgressBar.h"
#include "ui/progress/SimpleClock.h"

template <> struct Describe<View::AdTheatreView> {
    static constexpr std::string_view name = "AdTheatreView";
    // Lists the Ref fields only; onShown is left out because SetActions provides it.
    static constexpr FieldList fields{
        Member<&View::AdTheatreView::backButton>,          Member<&View::AdTheatreView::infoButton>,
        Member<&View::AdTheatreView::shopButton>,          Member<&View::AdTheatreView::metaGoalTitle>,
        Member<&View::AdTheatreView::metaGoalProgressBar>, Member<&View::AdTheatreView::metaGoalClaimButton>,
        Member<&View::AdTheatreView::metaGoalReward>,      Member<&View::AdTheatreView::metaGoalCompletedContainer>,
        Member<&View::AdTheatreView::nextGoalCountdown>,   Member<&View::AdTheatreView::goalList>,
        Member<&View::AdTheatreView::goalsComplete>,
    };
};
template struct Registered<View::AdTheatreView>;

namespace View {

void AdTheatreView::SetActions(Callback close, Callback info, Callback shop, Callback shown) {
    backButton->SetAction(std::move(close));
    infoButton->SetAction(std::move(info));
    shopButton->SetAction(std::move(shop));
    onShown = std::move(shown);
}

void AdTheatreView::SetMetaGoal(std::optional<Model::ItemAmountWithData> const& reward, Callback claim) {
    metaGoalReward->Initialize(reward);
    metaGoalClaimButton->SetAction(std::move(claim));
}

// Bar, claim button and completed container exclude each other, while title and reward stay for
// both unfinished looks. Completed needs no SetMetaGoal before it, as it hides the reward and the
// claim button.
void AdTheatreView::DisplayMetaGoal(MetaGoalLook look) {
    metaGoalTitle->SetActive(look != MetaGoalLook::Completed);
    metaGoalReward->SetActive(look != MetaGoalLook::Completed);
    metaGoalProgressBar->Owner().SetActive(look == MetaGoalLook::InProgress);
    metaGoalClaimButton->SetActive(look == MetaGoalLook::Claimable);
    metaGoalCompletedContainer->SetActive(look == MetaGoalLook::Completed);
}

SceneObject& AdTheatreView::MetaGoalRewardRectTransform() const { return metaGoalReward->ItemLayoutRect().Owner(); }

void AdTheatreView::DisplayNextGoalCountdownTimer(std::function<TimeSpan()> timeRemaining) {
    nextGoalCountdown->Initialize(std::move(timeRemaining));
    nextGoalCountdown->StartTicking();
}

void AdTheatreView::ResetGoals(bool anyLeft) {
    goalList->Clear();
    // The list and the completed message take turns, so exactly one of them is switched on.
    goalList->Owner().SetActive(anyLeft);
    goalsComplete->SetActive(!anyLeft);
}

AdTheatreGoalEntry& AdTheatreView::InstantiateNewGoal() { return *goalList->AddItem<AdTheatreGoalEntry>(); }

}
