/*
 * Runs the page that rewards watching ads: it reads the stored goals, draws them into the view,
 * and writes back progress, seen marks and claims. InitializeView wires the actions, and the first
 * drawing follows when the view reports that it is shown. After that, a watched ad, a claimed goal
 * or a run-out clock leads back to UpdateAndDisplay, which rebuilds the list from the store.
 * Callbacks that change a goal look it up again, as it may have changed or gone by the time they
 * run.
 */
#include "shop/ads/screens/theatre/AdTheatreViewController.h"

#include "app/Quizora.h"
#include "data/local/Transaction.h"
#include "lobby/features/FeatureManager.h"
#include "lobby/goals/GoalPlacementLogic.h"
#include "lobby/goals/GoalPlacementSchedulers.h"
#include "lobby/goals/PlayerGoalHelper.h"
#include "player/User.h"
#include "rewards/RewardPayloads.h"
#include "rewards/screens/reveal/LateRewardsReveal.h"
#include "services/analytics/QuizoraLogger.h"
#include "shop/ads/QzoAdsService.h"
#include "shop/ads/screens/theatre/AdTheatreGoalEntry.h"
#include "shop/ads/screens/theatre/AdTheatreView.h"
#include "ui/ScreenKit.h"
#include "ui/progress/ProgressBar.h"

template <> struct Describe<View::AdTheatreViewController> {
    static constexpr std::string_view name = "AdTheatreViewController";
    static constexpr FieldList fields{
        Member<&View::AdTheatreViewController::viewInstance>,
    };
};
template struct Registered<View::AdTheatreViewController>;

namespace View {
namespace {

// Null if no bonus goal is active. Claimed goals aren't filtered out here, which is why
// DisplayMetaGoal checks RewardClaimed itself.
PlayerGoalStore::Goal ActiveMetaGoal() {
    auto const goals = Model::PlayerGoalAssociationLogic(Model::GoalPlacement::AD_THEATRE_META).WhereActive();
    return goals.empty() ? nullptr : goals.front();
}

EventData TheatreGoalFacts(Model::PlayerGoal const& goal) {
    return EventData().SetSource(goal.GoalReference).SetQuantity(goal.ProgressRequirement);
}

// The button waits until the bar has filled.
bool ShowsClaimButton(Model::PlayerGoal const& goal) { return goal.CanClaimReward() && !goal.HasUnseenProgress(); }

}

bool AdTheatreViewController::IsOpen() {
    auto const placement = GoalPlacementStore::AdTheatrePlacement();
    return placement && placement->HasActiveGoals() && !FeatureManager::IsUnavailable(FeatureManager::AD_THEATRE);
}

void AdTheatreViewController::InitializeView(Callback close, Callback info, Callback shop) {
    QzoAdsService::Instance().RewardedAd().LoadIfNecessary();
    auto const goShopping = [shop] {
        SafeInvoke(shop);
        QuizoraLogger::UIEvent("ad_theatre_get_more_button_click");
    };
    viewInstance->SetActions(std::move(close), std::move(info), goShopping, [this] { OnShown(); });
}

// Drawn only now, because bars and clocks don't run on a page that is switched off.
void AdTheatreViewController::OnShown() {
    UpdateAndDisplay();
    viewInstance->DisplayNextGoalCountdownTimer([this] { return TimeUntilRenewal(); });
    for (auto const& placement : GoalPlacementStore::AllActiveAdTheatre())
        placement->CurrentPlayerData()->RecordGoalIntroducedToUser();
    QuizoraLogger::UIEvent("ad_theatre_enter");
}

void AdTheatreViewController::UpdateAndDisplay() {
    // Goes first, so that the drawings below read the goals as they stand after the schedulers
    // have run.
    Model::GoalPlacementSchedulerStore::Update(Model::GoalPlacementSchedulerStore::AdTheatreSchedulers());
    LateRewardsReveal::Show();
    DisplayMetaGoal();
    DisplayGoals();
}

// Gives the countdown its time, and is also the place where a run-out period is noticed. The flag
// allows one redraw per expiry: at zero it is set and the page updated, further calls at zero do
// nothing, and time above zero clears it again. A missing placement counts as zero.
TimeSpan AdTheatreViewController::TimeUntilRenewal() {
    auto const left = [] {
        auto const placement = GoalPlacementStore::AdTheatrePlacement();
        return placement ? placement->TimeUntilAtLeastOnePlayerGoalExpires() : TimeSpan();
    };
    if (left() > TimeSpan())
        expiryHandled = false;
    else if (ActiveAndEnabled() && !std::exchange(expiryHandled, true))
        UpdateAndDisplay();
    // Measured again, since the update may have brought in a new period with time left.
    return left();
}

void AdTheatreViewController::DisplayMetaGoal() {
    using enum AdTheatreView::MetaGoalLook;
    Goal const goal = ActiveMetaGoal();
    if (!goal || goal->RewardClaimed) return viewInstance->DisplayMetaGoal(Completed);

    viewInstance->SetMetaGoal(goal->GoalModel()->FirstReward(), [this, record = goal->Reference] {
        ClaimRewardAndLog(record, "ad_theatre_bonus_claim_button_click", viewInstance->MetaGoalRewardRectTransform(),
                          [this] { DisplayMetaGoal(); });
    });
    viewInstance->DisplayMetaGoal(ShowsClaimButton(*goal) ? Claimable : InProgress);
    ProgressBar& bar = viewInstance->MetaGoalProgressBarComponent();
    // The same bar serves every redraw, so an animation still running from the last one is stopped
    // before the bar gets new values.
    bar.CancelProgressAnimation();
    bar.Initialize(static_cast<float>(goal->ProgressRequirement));
    bar.SetProgress(static_cast<float>(goal->ProgressLastSeen));
    if (!goal->HasUnseenProgress()) return;
    // With 3 seen and 5 reached out of 5, the bar stands at 3 without a claim button and runs to
    // 5. Only then is the progress marked as seen, and the second pass through this method can
    // show the button.
    bar.AnimateProgress(static_cast<float>(goal->Progress), 0.5f, {}, WhileAlive(*this, [this] {
                            if (Goal const seen = ActiveMetaGoal()) seen->RecordProgressSeenByUser();
                            DisplayMetaGoal();
                        }));
}

void AdTheatreViewController::DisplayGoals() {
    auto goals = Model::PlayerGoalAssociationLogic(Model::GoalPlacement::AD_THEATRE).WhereActiveUnclaimed();
    // Without an active bonus goal the page lists no goals either, and ResetGoals brings up the
    // completed message.
    if (!ActiveMetaGoal()) goals.clear();
    viewInstance->ResetGoals(!goals.empty());
    for (Goal const& goal : goals) InitializeGoal(viewInstance->InstantiateNewGoal(), goal);
}

void AdTheatreViewController::InitializeGoal(AdTheatreGoalEntry& entry, Goal const& goal) {
    std::string const record = goal->Reference;
    entry.Initialize(
        *goal, AdsPlacementKey, AdTheatreLocationReference, [this, record] { AfterWatch(record); },
        [this, record, &entry] {
            ClaimRewardAndLog(record, "ad_theatre_claim_button_click", entry.RewardRectTransform(),
                              [this] { UpdateAndDisplay(); });
        });
    entry.WatchAdButtonHitEvent().Add(entry, [goal] {
        QuizoraLogger::UIEvent("ad_theatre_watch_button_click",
                               TheatreGoalFacts(*goal).SetAmountBeforeEvent(goal->Progress));
    });
    ShowsClaimButton(*goal) ? entry.DisplayGoalClaimable() : entry.DisplayGoalInProgress();
    if (!goal->HasUnseenProgress()) return;

    // The progress look set above would offer another ad for a goal that is already reached, so
    // both buttons go until the bar has run. This must follow the display call, which brings the
    // watch button back.
    if (goal->CanClaimReward()) entry.HideAllButtons();
    // Bound to the entry, because a redraw during the animation clears the list that the captured
    // reference points into.
    entry.AnimateGoalProgress(goal->Progress, WhileAlive(entry, [&entry, record] {
                                  Goal const seen = PlayerGoalStore::Get(record);
                                  if (seen) seen->RecordProgressSeenByUser();
                                  if (seen && seen->CanClaimReward()) entry.DisplayGoalClaimable();
                              }));
}

// The day may have ended with the ad: it still counts for the goals that stand.
void AdTheatreViewController::AfterWatch(std::string const& playerGoalReference) {
    auto counting = Model::PlayerGoalAssociationLogic(Model::GoalPlacement::AD_THEATRE_META).All();
    Goal const watchedFor = PlayerGoalStore::Get(playerGoalReference);
    if (watchedFor && watchedFor->GoalPlacementReference == Model::GoalPlacement::AD_THEATRE)
        counting.push_back(watchedFor);
    // Bonus and goal progress are committed together, before the redraw reads them.
    Com::Tarv::Sqlite::Transaction transaction;
    for (Goal const& goal : counting)
        if (goal->IsValid()) Utilities::PlayerGoalHelper::AddApplyAndLogProgress(goal, 1);
    transaction.Commit();
    UpdateAndDisplay();
}

void AdTheatreViewController::ClaimRewardAndLog(std::string const& playerGoalReference, std::string const& eventName,
                                                SceneObject& source, Callback onClose) {
    Goal const goal = PlayerGoalStore::Get(playerGoalReference);
    // Checked at the tap, not when the button was drawn: a goal that is gone or can't be claimed
    // is neither logged nor granted.
    if (!goal || !goal->CanClaimReward()) return;
    QuizoraLogger::UIEvent(eventName, TheatreGoalFacts(*goal));
    TransactionData reason("ads_reward_receive", "ad_theatre",
                           EventData().SetTier(goal->GoalModel()->Requirement).SetLocation(goal->GoalReference));
    if (auto const rewards = goal->ClaimReward(*Quizora::User, reason))
        EventManager::Trigger(EventKeys::ShowObtainRewardsView, {.GrantedRewards = *rewards,
                                                                 .OnClose = WhileAlive(*this, std::move(onClose)),
                                                                 .CurrencyLayoutRect = source});
}

}
