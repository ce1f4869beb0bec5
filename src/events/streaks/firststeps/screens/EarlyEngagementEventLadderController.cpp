/*
 * Lays the tiers out as rows with the highest on top, then plays the walk from the last claimed
 * tier through the newly granted ones. Initialize fills the list and keeps the grants, so it has
 * to run before the walk is asked for. The walk is first queued as a whole and then started; its
 * steps animate, and most also carry a second function that jumps straight to their end state for
 * a skip. currentTierIndex ties it together: the walk moves it on, and OnEnable puts list and
 * player back to it.
 */
#include "events/streaks/firststeps/screens/EarlyEngagementEventLadderController.h"

#include "events/giftboxes/BoxPayloads.h"
#include "events/streaks/firststeps/screens/EarlyEngagementEventTierListEntry.h"
#include "events/streaks/screens/LadderAvatar.h"
#include "rewards/screens/reveal/RewardAnimationSequencer.h"
#include "ui/ScreenKit.h"
#include "ui/buttons/JButton.h"
#include "ui/lists/ScrollList.h"

template <> struct Describe<EarlyEngagementEventLadderController> {
    using Self = EarlyEngagementEventLadderController;
    static constexpr std::string_view name = "EarlyEngagementEventLadderController";
    // skipButton is not among the fields, since Initialize is handed it.
    static constexpr FieldList fields{Member<&Self::tierList>, Member<&Self::player>};
};
template struct Registered<EarlyEngagementEventLadderController>;

void EarlyEngagementEventLadderController::Initialize(EarlyEngagementEventLadder const& shown,
                                                      EarlyEngagementEvents::GrantedTiers rewards, JButton& skip) {
    // Kept within the ladder: of 5 tiers, a last claimed tier of 7 becomes 4 and one of -1 becomes
    // 0. The ladder needs at least one tier for these bounds.
    currentTierIndex = std::clamp(shown.Player().LastClaimedRewardTier, 0, static_cast<int>(shown.Tiers().size()) - 1);
    granted = std::move(rewards);
    skipButton = skip;
    skip.SetActive(false);
    auto tiers = shown.Tiers();
    // Puts the highest tier at index 0. PositionInList counts on this order.
    std::ranges::reverse(tiers);
    tierList->AddItemsAndInit<Row>(tiers, [&](Row& row, EarlyEngagementEventLadderTier const& tier, int) {
        // With tier 2 as the current one, 0 and 1 are complete, 0 to 2 are claimed, and 2 alone is
        // highlighted. The current tier is not complete yet: the walk marks it so on leaving it.
        row.Initialize(shown, tier,
                       {.Complete = tier.TierIndex < currentTierIndex,
                        .RewardClaimed = tier.TierIndex <= currentTierIndex,
                        .Highlighted = tier.TierIndex == currentTierIndex});
    });
    player->Initialize();
    ShowCurrentTier();
}

void EarlyEngagementEventLadderController::OnEnable() {
    // Without rows there is nothing to stand on, so this waits for Initialize to have filled the
    // list. The index is read when the callback runs, not now.
    if (tierList->ItemCount() > 0) Waiting::AtFrameEnd(*this, 1, [this] { ShowCurrentTier(); });
}

void EarlyEngagementEventLadderController::ShowCurrentTier() {
    ScrollTo(currentTierIndex, 0);
    player->StandAt(RowOf(currentTierIndex).AvatarAnchor());
}

int EarlyEngagementEventLadderController::PositionInList(int tierIndex) const {
    // In a list of 5, tier 0 is at position 4 and tier 4 at position 0.
    return tierList->ItemCount() - 1 - tierIndex;
}

EarlyEngagementEventTierListEntry& EarlyEngagementEventLadderController::RowOf(int tierIndex) const {
    return *Ref(tierList->GetItemAtIndex<Row>(PositionInList(tierIndex)));
}

// What comes next stays in view above it.
void EarlyEngagementEventLadderController::ScrollTo(int tierIndex, float seconds, Callback onComplete) {
    float const below = tierList->Transform().Size().y * 0.6f;
    tierList->ScrollToItem(PositionInList(tierIndex), below, seconds, std::move(onComplete));
}

// Nothing moves until Start on the last line. The pauses, the steps and onComplete run in the
// order in which they are queued here.
void EarlyEngagementEventLadderController::PlayStreakWinAndGrantReward(Callback onComplete) {
    progressQueue.EnqueueDelay(*this, 0.3f);
    progressQueue.EnqueueImmediateConsuming([this] {
        skipButton->SetActive(true);
        // QueueStep ends in a checkpoint, and so does QueueGrantReward when there is something to
        // show. A tap therefore hurries one stretch, not the whole walk.
        skipButton->SetAction([this] { progressQueue.SkipToNextCheckpoint(); });
    });
    // A local copy, because currentTierIndex changes only once the queue runs, while the rows are
    // picked now.
    int from = currentTierIndex;
    for (auto const& [tierIndex, grant] : granted) {
        // exchange hands over the old tier and stores the new one: from tier 1 with grants for 2
        // and 3, the steps are 1 to 2 and then 2 to 3.
        QueueStep(RowOf(std::exchange(from, tierIndex)), RowOf(tierIndex), tierIndex);
        QueueGrantReward(RowOf(tierIndex), grant);
    }
    // Hidden before the last pause, so that a late tap has no button to hit.
    progressQueue.EnqueueImmediateConsuming([this] { skipButton->SetActive(false); });
    progressQueue.EnqueueDelay(*this, 1);
    progressQueue.EnqueueImmediateConsuming(std::move(onComplete));
    progressQueue.Start();
}

void EarlyEngagementEventLadderController::QueueStep(Row& from, Row& to, int tierIndex) {
    // The steps run after this method has returned, so they capture these by value rather than the
    // parameters.
    Ref const before(from), next(to);
    // Set before anything moves: if the component is enabled again in mid-walk, ShowCurrentTier
    // goes to the tier being walked to, not back to the old one.
    progressQueue.EnqueueImmediateConsuming([this, tierIndex] { currentTierIndex = tierIndex; });
    progressQueue.Enqueue([this, tierIndex](Callback resume) { ScrollTo(tierIndex, 0.4f, resume); },
                          [this, tierIndex] {
                              // The running scroll is stopped first, so that it can't pull against
                              // the jump.
                              tierList->CancelScrollToItemAnimation();
                              ScrollTo(tierIndex, 0);
                          });
    // The queue goes on when the player arrives; the fading highlight is not waited for.
    progressQueue.Enqueue(
        [this, before, next](Callback resume) {
            before->AnimateHighlightStatus(false);
            player->MoveTo(next->AvatarAnchor(), resume);
        },
        [this, before, next] {
            before->CancelAnimationAndForceSetHighlight(false);
            player->StandAt(next->AvatarAnchor());
        });
    // Here the queue waits for the old row, whose target animation starts once it is marked
    // complete. The new row's highlight runs beside it. A skip has to force all three states.
    progressQueue.Enqueue(
        [before, next](Callback resume) {
            next->AnimateHighlightStatus(true);
            before->AnimateCompleteStatus(true, [before, resume] { before->ShowTargetAnimation(resume); });
        },
        [before, next] {
            next->CancelAnimationAndForceSetHighlight(true);
            before->CancelAnimationAndForceSetCompleteStatus(true);
            before->CancelAnimationAndForceSetTargetState(true);
        });
    // Parts the walk from the prize, so that skipping the one doesn't swallow the other.
    progressQueue.EnqueueSkipCheckpoint();
}

void EarlyEngagementEventLadderController::QueueGrantReward(Row& row, GrantedRewards const& grant) {
    // A tier without prizes adds neither a step nor a checkpoint, and the walk goes straight on.
    if (grant.IsEmpty()) return;
    Ref const shown(row);
    // The end state for a skip, shared by the box view's step and the row's own animation.
    auto const check = [shown] { shown->CancelAnimationAndForceSetCheckmarkState(true); };
    // One gift box is enough to send the whole grant to the box view. Either view resumes the
    // queue by its OnClose, so the row's animation below waits until it is closed.
    if (grant.GiftBoxRewards.empty())
        progressQueue.Enqueue([shown, grant](Callback resume) {
            RewardAnimationSequencer::ShowObtainRewardsView(
                {.GrantedRewards = grant,
                 .OnClose = resume,
                 .CurrencyLayoutRect = shown->RewardItemLayoutRect().Owner(),
                 .SuppressPostRewardAnims = true,
                 .EnableAnimationSkipping = true});
        });
    else
        progressQueue.Enqueue(
            [grant](Callback resume) {
                RewardAnimationSequencer::ShowBoxOpenView({.GrantedRewards = grant, .OnClose = resume});
            },
            check);
    progressQueue.Enqueue([shown](Callback resume) { shown->RewardGrantAnimation(resume); }, check);
    progressQueue.EnqueueSkipCheckpoint();
}
