/*
 * Shows the active meta goal with its reward, progress and claim button, or another section when
 * no goal is left. Refresh takes the goal from PlayerMetaGoalHelper, or starts the next one, and
 * hands it to ShowProgress, where the bar and the claim button take turns. A claim passes the
 * granted rewards on to their own view and triggers GoalUpdate once that is closed. Initialize
 * gives both timers their sources of time, so it comes before the first Refresh, which may start
 * them.
 */
#include "lobby/goals/screens/MetaGoalView.h"

#include "app/Quizora.h"
#include "core/flow/keys/LobbyKeys.h"
#include "lobby/goals/records/GoalPlacement.h"
#include "player/User.h"
#include "rewards/ItemNames.h"
#include "rewards/RewardPayloads.h"
#include "rewards/screens/items/ItemAmountDisplay.h"
#include "ui/ScreenKit.h"
#include "ui/buttons/JButton.h"
#include "ui/format/TextFormatter.h"
#include "ui/progress/ProgressBar.h"
#include "ui/progress/SimpleClock.h"

template <> struct Describe<MetaGoalView> {
    static constexpr std::string_view name = "MetaGoalView";
    static constexpr FieldList fields{
        Member<&MetaGoalView::activeSection>, Member<&MetaGoalView::allRewardsEarnedSection>,
        Member<&MetaGoalView::timer>,         Member<&MetaGoalView::titleText>,
        Member<&MetaGoalView::progressBar>,   Member<&MetaGoalView::claimButton>,
        Member<&MetaGoalView::rewardDisplay>, Member<&MetaGoalView::bottomSection>,
        Member<&MetaGoalView::bottomTimer>,
    };
};
template struct Registered<MetaGoalView>;

static bool MetaGoalsHaveATimeLimit() {
    auto const pool = PlayerMetaGoalHelper::ActiveMetaGoalPool();
    return pool && pool->MetaGoalPool() && pool->MetaGoalPool()->HasTimeLimit();
}

// Needs an active pool, which MetaGoalsHaveATimeLimit has to confirm first.
static TimeSpan TimeLeftForMetaGoals() { return PlayerMetaGoalHelper::ActiveMetaGoalPool()->TimeRemaining(); }

void MetaGoalView::Initialize() {
    claimButton->SetAction([this] { ClaimMetaGoalRewards(); });
    timer->Initialize(TimeLeftForMetaGoals);
    bottomTimer->Initialize(
        [] { return GoalPlacementStore::DailyGoalPlacement()->TimeUntilAtLeastOnePlayerGoalExpires(); });
}

void MetaGoalView::Refresh(bool showTimer) {
    auto goal = PlayerMetaGoalHelper::GetActiveMetaGoal();
    // The new goal can be null as well; then the section for all rewards earned takes over.
    if (!goal) goal = PlayerMetaGoalHelper::StartNewMetaGoal();
    ShowTimers(showTimer);
    activeSection->SetActive(goal != nullptr);
    allRewardsEarnedSection->SetActive(!goal);
    if (!goal) return;

    // This first pass settles which amount is displayed. Its item decides between cash and count,
    // and the second pass shows the reward again in that format.
    rewardDisplay->Initialize(goal->MetaGoal()->Reward);
    if (goal->MetaGoal()->Reward) {
        auto const item = ItemStore::Get(rewardDisplay->DisplayedAmount().ItemReference);
        bool const money = ItemStore::TypeOf(item->Reference) == Model::Item::Types::Currency;
        auto const format = [money](std::int64_t n) {
            return money ? TextFormatter::Cash(n) : TextFormatter::Count(n);
        };
        rewardDisplay->Initialize(goal->MetaGoal()->Reward, {.TextFormatter = format});
        titleText->SetText(ItemNameHelper::GetItemName(*item));
    }
    ShowProgress(*goal);
}

void MetaGoalView::ShowTimers(bool showTimer) {
    bottomSection->SetActive(showTimer);
    timer->Owner().SetActive(showTimer && MetaGoalsHaveATimeLimit());
    if (showTimer) bottomTimer->StartTicking();
    if (timer->Owner().ActiveSelf()) timer->StartTicking();
}

void MetaGoalView::ShowProgress(Model::PlayerMetaGoal const& goal) {
    int const required = goal.MetaGoal()->GoalRequirement;
    // Progress past the requirement is capped: 12 of 10 fills the bar to 10, and still counts as
    // reached.
    auto const progress = static_cast<float>(std::min(goal.Progress, required));
    bool const reached = goal.Progress >= required;
    progressBar->CancelProgressAnimation();
    progressBar->SetMaxProgress(static_cast<float>(required));
    // Only the first call sets the bar at once. Later ones leave it at its old value, so that the
    // animation has a way to go.
    if (!std::exchange(initialProgressSet, true)) progressBar->SetProgress(progress);

    // The stars fly in first.
    bool const isShown = progressBar->Progress() >= progress;
    // With 10 required and the bar at 7, a progress of 10 keeps the button hidden until the bar
    // has moved from 7 to 10. If the bar is there already, the button comes at once.
    SetMetaGoalClaimable(reached && isShown);
    if (reached && isShown) return;
    progressBar->AnimateProgress(progress, 0.5f, {}, [this, reached] { SetMetaGoalClaimable(reached); });
}

void MetaGoalView::SetMetaGoalClaimable(bool claimable) {
    claimButton->SetActive(claimable);
    claimButton->SetInteractable(claimable);
    progressBar->Owner().SetActive(!claimable);
}

void MetaGoalView::ClaimMetaGoalRewards() {
    // Keeps a second tap from claiming again; SetMetaGoalClaimable turns the button on when a goal
    // is next claimable.
    claimButton->SetInteractable(false);
    auto const granted = PlayerMetaGoalHelper::ClaimActiveMetaGoal(*Quizora::User);
    if (!granted) return EventManager::Trigger(EventKeys::GoalUpdate);
    auto const showNext = WhileAlive(*this, [this] {
        // The bar is emptied before the update, since initialProgressSet stays true and the next
        // goal is animated from wherever the bar stands.
        progressBar->SetProgress(0);
        EventManager::Trigger(EventKeys::GoalUpdate);
    });
    EventManager::Trigger(EventKeys::ShowObtainRewardsView,
                          {.GrantedRewards = *granted,
                           .OnClose = showNext,
                           .CurrencyLayoutRect = rewardDisplay->ItemLayoutRect().Owner()});
}

bool MetaGoalView::EmptyIfTimeIsUp() {
    // The limit is checked first because the time left can't be read without a pool. Exactly zero
    // left counts as over.
    if (!MetaGoalsHaveATimeLimit() || TimeLeftForMetaGoals() > TimeSpan()) return false;
    progressBar->SetProgress(0);
    return true;
}

void MetaGoalView::OnDisable() {
    timer->StopTicking();
    bottomTimer->StopTicking();
}
