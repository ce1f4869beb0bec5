/*
 * Turns the player's pass into what the season tab shows, and carries out what its buttons ask
 * for. Refresh takes the first active pass from the store and rebuilds the tab from it, or shows
 * when the next season starts. RefreshMilestones builds the rows and UpdateMilestones then sets
 * their state, also by itself after a claim. Both need currentMilestones and
 * curMilestoneIndexOrder to run in parallel, one entry per row. Initialize has to come first,
 * since it brings the callback that BuyPremium calls.
 */
#include "events/battlepass/screens/panel/BattlePassPanelController.h"

#include "app/Quizora.h"
#include "core/flow/keys/LiveEventKeys.h"
#include "core/flow/keys/RewardKeys.h"
#include "core/time/QzoSystemTime.h"
#include "events/LiveDynamicEvent.h"
#include "events/battlepass/BattlePassEvents.h"
#include "events/battlepass/BattlePassPrompts.h"
#include "events/battlepass/BattlePassReports.h"
#include "events/battlepass/BattlePassRewardFlow.h"
#include "events/battlepass/PlayerBattlePassStore.h"
#include "events/battlepass/screens/panel/BattlePassMilestone.h"
#include "events/battlepass/screens/panel/BattlePassPanelView.h"
#include "events/battlepass/screens/panel/BattlePassProgressTrack.h"
#include "events/battlepass/screens/panel/BattlePassProgressTrackRepeatingReward.h"
#include "events/battlepass/screens/panel/BattlePassProgressTrackReward.h"
#include "lobby/cosmetics/CosmeticItemSources.h"
#include "player/User.h"
#include "rewards/RewardPayloads.h"
#include "services/analytics/reports/LiveEventReports.h"
#include "ui/ScreenKit.h"

template <> struct Describe<View::BattlePassPanelController> {
    static constexpr std::string_view name = "BattlePassPanelController";
    static constexpr FieldList fields{Member<&View::BattlePassPanelController::view>};
};
template struct Registered<View::BattlePassPanelController>;

namespace View {
namespace {

namespace Store = Model::PlayerBattlePassStore;
using Model::PlayerRewardTrack;

// Gives null both for a step that the track doesn't have and for one without a reward, so callers
// can go straight to the reward of what they get.
Model::RewardTrackMilestone const* MilestoneAt(PlayerRewardTrack const& track, int points) {
    for (auto const& milestone : track.RewardTrack->OneTimeRewards)
        if (milestone.Milestone == points && milestone.HasReward()) return &milestone;
    return nullptr;
}

// A hat that this pass has given stays on show; one that came from elsewhere gives way to something new.
Model::ItemAmountWithData ShownReward(Model::RewardTrackMilestone const& milestone, std::string const& event) {
    auto const& reward = milestone.Reward.front();
    bool const ownGift = ItemStore::TypeOf(reward.ItemReference) == Model::Item::Types::Cosmetic &&
                         Model::CosmeticItemSources::IsItemFromSource(reward.ItemReference, event);
    return ownGift ? reward : reward.ReplaceWithAltIfCannotEarnMore();
}

bool IsUnreachedReward(PlayerRewardTrack const& track, int points) { return std::cmp_less(track.ProgressMade, points); }

// RewardsClaimed is a mark in points, not a number of rewards. With 120 points made and a mark of
// 50, the step at 100 can be claimed, the one at 50 is done and the one at 150 is out of reach.
bool IsClaimableReward(PlayerRewardTrack const& track, int points) {
    return !IsUnreachedReward(track, points) && std::cmp_less(track.RewardsClaimed, points);
}

void SetUpMilestoneReward(BattlePassProgressTrackReward& slot, PlayerRewardTrack const& track, int points) {
    if (IsUnreachedReward(track, points))
        slot.ShowUnreached();
    else if (IsClaimableReward(track, points))
        slot.ShowReadyToClaim();
    else
        slot.ShowClaimed();
}

}

void BattlePassPanelController::Initialize(Callback infoAction, std::function<void(Pass const&)> premiumPurchase) {
    premiumLadderPurchase = std::move(premiumPurchase);
    view->Initialize(
        std::move(infoAction), [this] { CollectRewards(); }, [this] { BuyPremium(); });
    Listen(EventKeys::BattlePassUpdated, [this] { Refresh(); });
    Refresh();
}

void BattlePassPanelController::Refresh() {
    if (auto const pass = Store::FirstActive()) return RefreshEventAvailableElements(*pass);
    auto const next = BattlePassEvents::NextToStart();
    view->ShowEventUnavailable(next ? std::optional(next->StartTime()) : std::nullopt);
}

void BattlePassPanelController::OnEnable() {
    auto const pass = Store::FirstActive();
    Refresh();
    if (!pass) return QuizoraLogger::BattlePassEventEnterInactive();
    QuizoraLogger::BattlePassEventEnterActive(*pass);
    if (auto const progress = pass->DynamicEvent()->Progress(); !progress->Introduced) progress->SetIntroduced();
    // Once set, the flag stays set for as long as this controller lives, so later visits don't
    // open the perks dialog by themselves.
    perkModalWasShownOnLobbyReturn |= BattlePassPrompts::AnyWaitsForLobby();
    // Who comes to buy the pass sees that dialog already.
    using enum QuizoraLogger::LocationContext;
    auto const from = QuizoraLogger::BattlePassEntryLocation();
    if (!perkModalWasShownOnLobbyReturn && (from == Tab || from == EventBanner) && pass->CanShowPerksModal())
        ShowPerksModal();
}

// Needs an active pass, or value() throws. It marks a copy, so the mark has to be written back to
// the store, which happens before the dialog is asked for.
void BattlePassPanelController::ShowPerksModal() {
    auto pass = Store::FirstActive().value();
    pass.PerkModalShown();
    Store::Write(pass);
    EventManager::Trigger(EventKeys::ShowBattlePassPerksModal, pass);
}

void BattlePassPanelController::RefreshEventAvailableElements(Pass const& pass) {
    view->ShowEventAvailable(pass.DynamicEvent()->EndTime());
    view->SetTotalPoints(pass.FreeRewardTrack.ProgressMade);
    view->EnableCollectButton(pass.HasUnclaimedRewards());
    view->EnablePremiumPurchaseButton(!pass.HasUnlockedPaidRewardTrack);
    UpdatePointLimits(pass);
    RefreshMilestones(pass);
}

void BattlePassPanelController::UpdatePointLimits(Pass const& pass) {
    auto const limits = pass.PointLimits(*Quizora::User);
    if (!limits) return view->HideLimits();
    // Crowns from elsewhere may go beyond the limit.
    int const most = limits->MaximumPointsEarnableDuringPeriod;
    // With a limit of 500 and 620 points earned in the period, the tab shows 500 of 500.
    int const earned = std::min(Clamped<int>(pass.PointsEarnedInPeriod(*Quizora::User)), most);
    // The callback works the limits out anew from the pass that is in the store by then, not from
    // this one; if no season is active any more, it does nothing.
    view->SetLimits(std::chrono::hours(limits->LimitPeriodInHours), limits->PeriodEndDateFor(QzoSystemTime::Now()),
                    earned, most, [this] {
                        if (auto const now = Store::FirstActive()) UpdatePointLimits(*now);
                    });
}

void BattlePassPanelController::RefreshMilestones(Pass const& pass) {
    // The set joins the steps of both tracks, sorted and without duplicates. Free steps at 10 and
    // 20 and paid ones at 20 and 30 make three rows, and no two rows share their points, so the
    // division in UpdateMilestones never meets a zero distance.
    std::set<int> steps;
    for (auto const* track : {&pass.FreeRewardTrack, &pass.PaidRewardTrack})
        for (auto const& milestone : track->RewardTrack->OneTimeRewards) steps.insert(milestone.Milestone);
    curMilestoneIndexOrder.assign(steps.begin(), steps.end());
    currentMilestones.clear();
    view->ClearMilestones();

    std::string const& event = pass.BattlePassEvent->Reference;
    int claimable = -1;
    // Starts one past the last step. If every step is reached it keeps that value, which is the
    // place of the repeating reward, or which FocusOnMilestone brings back to the last row.
    int unreached = static_cast<int>(steps.size());
    for (int const points : steps) {
        int const index = static_cast<int>(currentMilestones.size());
        auto& row = *currentMilestones.emplace_back(view->InstantiateMilestone());
        row.Track().SetMilestoneStartIndex(points);
        row.FreeReward().Hide();
        row.PremiumReward().Hide();
        auto const lookFor = [&](PlayerRewardTrack const& track) {
            if (claimable < 0 && IsClaimableReward(track, points)) claimable = index;
            if (IsUnreachedReward(track, points)) unreached = std::min(unreached, index);
        };
        if (auto const* free = MilestoneAt(pass.FreeRewardTrack, points)) {
            row.FreeReward().Initialize(ShownReward(*free, event), false, {});
            lookFor(pass.FreeRewardTrack);
        }
        if (auto const* paid = MilestoneAt(pass.PaidRewardTrack, points)) {
            bool const locked = !pass.HasUnlockedPaidRewardTrack;
            row.PremiumReward().Initialize(ShownReward(*paid, event), true,
                                           locked ? Callback([this] { BuyPremium(); }) : Callback());
            if (!locked) lookFor(pass.PaidRewardTrack);
        }
    }
    if (!currentMilestones.empty()) currentMilestones.back()->Track().HideRoad();
    // ClearMilestones has emptied the list, so the old reference has to go as well;
    // UpdateMilestones skips the repeating reward while it is null.
    repeatingReward = nullptr;
    if (pass.FreeRewardTrack.RewardTrack->IsInfiniteRewardTrack()) repeatingReward = view->InstantiateRepeatingReward();
    UpdateMilestones(pass);
    // The first row with something to claim wins over the first one out of reach. A hidden tab
    // doesn't scroll; OnEnable refreshes again.
    if (view->Owner().ActiveInHierarchy()) view->FocusOnMilestone(claimable >= 0 ? claimable : unreached, 0.5f);
}

// Each side by its own claims. Nothing scrolls.
void BattlePassPanelController::UpdateMilestones(Pass const& pass) {
    for (std::size_t index = 0; index < currentMilestones.size(); ++index) {
        auto& row = *currentMilestones[index];
        int const points = curMilestoneIndexOrder[index];
        if (index + 1 < currentMilestones.size()) {
            // The road fills with the free track's progress towards the next step. Between 100 and
            // 200, 150 points give 0.5, 80 give -0.2 and so 0, and 250 give 1. The casts come
            // before the subtraction so that it can go below zero.
            float const made = static_cast<float>(pass.FreeRewardTrack.ProgressMade) - static_cast<float>(points);
            float const distance = static_cast<float>(curMilestoneIndexOrder[index + 1] - points);
            row.Track().SetFillPercentage(std::clamp(made / distance, 0.f, 1.f));
        }
        if (MilestoneAt(pass.FreeRewardTrack, points))
            SetUpMilestoneReward(row.FreeReward(), pass.FreeRewardTrack, points);
        if (!MilestoneAt(pass.PaidRewardTrack, points)) continue;
        if (pass.HasUnlockedPaidRewardTrack)
            SetUpMilestoneReward(row.PremiumReward(), pass.PaidRewardTrack, points);
        else
            row.PremiumReward().ShowLockedNotification();
    }
    if (repeatingReward) UpdateRepeatingReward(pass.FreeRewardTrack);
}

void BattlePassPanelController::UpdateRepeatingReward(PlayerRewardTrack const& track) {
    auto const& repeating = track.RewardTrack->RepeatingRewards.front();
    if (repeating.Reward.empty()) return;
    // Counting starts one interval before the first repeating milestone, or at the claimed mark if
    // that is higher. With a first milestone of 1100 and an interval of 100 it starts at 1000, so
    // 1250 points with 1100 claimed give 150, and 900 points give 0.
    std::int64_t const start = std::int64_t{repeating.FirstMilestone} - repeating.RepeatingInverval;
    std::int64_t const made = track.ProgressMade - std::max<std::int64_t>(track.RewardsClaimed, start);
    repeatingReward->Initialize(repeating.Reward.front().ReplaceWithAltIfCannotEarnMore().ItemAmount(),
                                Clamped<int>(std::max<std::int64_t>(made, 0)),
                                std::max(repeating.RepeatingInverval, 1));
}

void BattlePassPanelController::CollectRewards() {
    auto const pass = Store::FirstActive();
    if (!pass) return Refresh();
    ActionQueue queue(*this);
    auto const prizes = BattlePassRewardFlow::CollectRewards(*pass->BattlePassEvent, *Quizora::User);
    // Each entry keeps its own copy of the prize, as the list is local and a dialog may open after
    // it is gone. Comparing addresses finds the last prize even if two are alike.
    for (auto const& prize : prizes)
        queue.Enqueue([prize, isLast = &prize == &prizes.back()](Callback resume) {
            EventManager::Trigger(EventKeys::ShowItemClaimModal,
                                  {.GrantedRewards = prize, .AnotherFollows = !isLast, .OnComplete = resume});
        });
    // The pass read above is from before the claim, so the store is asked again.
    auto const after = Store::GetPlayerBattlePass(*pass->BattlePassEvent);
    view->EnableCollectButton(after.HasUnclaimedRewards());
    UpdateMilestones(after);
    queue.Start();
}

void BattlePassPanelController::BuyPremium() {
    if (auto const pass = Store::FirstActive())
        premiumLadderPurchase(*pass);
    else
        Refresh();
}

}
