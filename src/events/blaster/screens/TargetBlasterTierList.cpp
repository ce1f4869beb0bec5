/*
 * Lays out a window of the event's tiers around the player's and plays a match's outcome on it.
 * Initialize fixes the window and the starting state; the Play methods then fill a queue whose
 * steps run one after another, each going on when its animation calls resume. The completion
 * callback is kept outside the queue in whenPlayed. So if the list is disabled halfway, OnDisable
 * drops the queue, and the next OnEnable shows the final state and still makes the call.
 */
#include "events/blaster/screens/TargetBlasterTierList.h"

#include "events/LiveDynamicEvent.h"
#include "events/blaster/screens/TargetBlasterTierListEntry.h"
#include "events/streaks/screens/LadderAvatar.h"
#include "rewards/screens/reveal/RewardAnimationSequencer.h"
#include "ui/ScreenKit.h"
#include "ui/lists/ScrollList.h"
#include "ui/sound/SoundManager.h"

template <> struct Describe<TargetBlasterTierList> {
    static constexpr std::string_view name = "TargetBlasterTierList";
    static constexpr FieldList fields{Member<&TargetBlasterTierList::tierList>, Member<&TargetBlasterTierList::avatar>};
};
template struct Registered<TargetBlasterTierList>;

void TargetBlasterTierList::Initialize(std::shared_ptr<LiveDynamicEvent> const& evnt, std::optional<Results> results,
                                       int maxNumTiersBelow, int maxNumTiersAbove) {
    targetBlasterEvent = evnt;
    resultsData = std::move(results);
    currentTierIndex = resultsData ? resultsData->OldTierIndex : TargetBlasterHelper::GetCurrentTierIndex(*evnt, false);
    int const firstUnclaimed = FirstUnclaimedRewardIndex();
    // The limits are cut to the tier count first, because adding ALL_TIERS, the largest int, to an
    // index would overflow. With 8 tiers, the player on 3 and limits of 1 and 1, the window runs
    // from 2 to 4.
    firstTierIndexInList = std::max(currentTierIndex - std::min(maxNumTiersBelow, TierCount()), 0);
    int const last = std::min(currentTierIndex + std::min(maxNumTiersAbove, TierCount()), TierCount() - 1);

    std::vector<int> shown(std::max(last - firstTierIndexInList + 1, 0));
    std::iota(shown.begin(), shown.end(), firstTierIndexInList);
    tierList->AddItemsAndInit<Row>(shown, [&](Row& row, int tier, int) {
        row.Initialize(*evnt, tier,
                       {.Complete = tier < currentTierIndex,
                        .RewardClaimed = tier < firstUnclaimed,
                        .Highlighted = tier == currentTierIndex,
                        .Pulses = true});
    });
    avatar->Initialize();
    ShowCurrentTier();
    // New rows have their places once they are laid out.
    if (ActiveAndEnabled()) Waiting::AtFrameEnd(*this, 1, [this] { ShowCurrentTier(); });
}

int TargetBlasterTierList::FirstUnclaimedRewardIndex() const {
    // Without results the present state counts. With granted rewards the tier just played has to
    // look unclaimed until its reward animation: for old tier 2 the answer is 2, though the event
    // may already say 3. Without them nothing will be animated, so the larger of the two indexes
    // is taken.
    int const now = TargetBlasterHelper::FirstUnclaimedRewardIndex(*targetBlasterEvent);
    if (!resultsData) return now;
    return resultsData->GrantedRewards.IsEmpty() ? std::max(now, currentTierIndex) : currentTierIndex;
}

int TargetBlasterTierList::TierCount() const {
    return static_cast<int>(targetBlasterEvent->Row().TargetBlasterTiers.size());
}

bool TargetBlasterTierList::ShowsTier(int tierIndex) const {
    // In a window that starts at tier 2 and has 3 rows, tier 4 has place 2 and is shown; tier 5
    // would have place 3 and is not.
    int const place = ConvertTierIndexToIndexInScrollList(tierIndex);
    return place >= 0 && place < tierList->ItemCount();
}

bool TargetBlasterTierList::ShowsWholeLadder() const { return tierList->ItemCount() == TierCount(); }

// The nearest one for a tier that the list leaves out.
TargetBlasterTierListEntry& TargetBlasterTierList::RowOf(int tierIndex) const {
    // In that same window tier 7 gives place 5, cut to 2, and tier 0 gives -2, raised to 0. There
    // must be at least one row.
    int const place = std::clamp(ConvertTierIndexToIndexInScrollList(tierIndex), 0, tierList->ItemCount() - 1);
    return *Ref(tierList->GetItemAtIndex<Row>(place));
}

void TargetBlasterTierList::ShowCurrentTier() {
    ScrollTo(currentTierIndex, 0);
    avatar->StandAt(RowOf(currentTierIndex).AvatarAnchor());
}

// Cut to a whole number: a list 845 high gives 422.
float TargetBlasterTierList::MidPoint() const { return std::trunc(tierList->Transform().Size().y / 2); }

void TargetBlasterTierList::ScrollTo(int tierIndex, float seconds) {
    tierList->ScrollToItem(ConvertTierIndexToIndexInScrollList(tierIndex), MidPoint(), seconds);
}

// What was cut short is shown as it ended.
void TargetBlasterTierList::OnEnable() {
    if (!targetBlasterEvent) return;
    // Still set means that OnDisable broke off a show. Initialize without results drops the old
    // ones and lays out the whole ladder from the event's present state. The callback is taken out
    // of the member before it runs, so that it can start another show.
    if (whenPlayed) {
        Initialize(targetBlasterEvent);
        return void(SafeInvoke(std::exchange(whenPlayed, {})));
    }
    Waiting::AtFrameEnd(*this, 1, [this] { ShowCurrentTier(); });
}

// Its movements have ended, and nobody would go on with the queue.
void TargetBlasterTierList::OnDisable() {
    // whenPlayed is left alone on purpose: it tells OnEnable that a show was cut short.
    animations.Cancel();
    animations = ActionQueue(*this);
}

// After a match.

void TargetBlasterTierList::PlayResultsAnimation(Callback onComplete) {
    // Needs an Initialize with results beforehand, since they decide what is queued.
    animations.EnqueueDelay(*this, 0.3f);
    resultsData->Won ? QueueAdvance() : QueueLoss();
    Play(std::move(onComplete));
}

void TargetBlasterTierList::QueueAdvance() {
    int const passed = resultsData->OldTierIndex, next = resultsData->NewTierIndex;
    Ref const row(RowOf(passed));
    animations.Enqueue([row](Callback resume) {
        SoundManager::PlaySound("bullseye");
        row->ShowTargetAnimation(resume);
    });
    animations.Enqueue([row](Callback resume) { row->AnimateCompleteStatus(true, resume); });
    animations.Enqueue([this, row](Callback resume) { GrantReward(*row, resume); });
    // No move if the player stays on his tier or the next one lies outside the window; the queue
    // then ends with the reward.
    if (next > passed && ShowsTier(next)) QueueMove(passed, next);
}

// Where it leads to is seen on the whole ladder only.
void TargetBlasterTierList::QueueLoss() {
    int const missed = resultsData->OldTierIndex, next = resultsData->NewTierIndex;
    Ref const row(RowOf(missed));
    // The highlight goes out alongside the miss; the queue waits for the miss alone.
    animations.Enqueue([row, falls = next < missed](Callback resume) {
        SoundManager::PlaySound("streak-lost");
        if (falls) row->AnimateHighlightStatus(false);
        row->AnimateTargetMissed(resume);
    });
    if (next < missed && ShowsWholeLadder()) QueueMove(missed, next);
}

void TargetBlasterTierList::QueueMove(int from, int to) {
    Ref const next(RowOf(to));
    // In a fall, the rows from the new tier upwards lose their completed look before the avatar
    // sets off. Checkmarks stay where the reward has been claimed: falling to 2 with 3 as the
    // first unclaimed, row 2 keeps its mark and the rows from 3 on have none.
    if (to < from)
        animations.EnqueueImmediateConsuming([this, to] {
            int const firstToWin = TargetBlasterHelper::FirstUnclaimedRewardIndex(*targetBlasterEvent);
            for (int tier = to; ShowsTier(tier); ++tier) {
                RowOf(tier).CancelAnimationAndForceSetCheckmarkState(tier < firstToWin);
                RowOf(tier).CancelAnimationAndForceSetCompleteStatus(false);
                RowOf(tier).CancelAnimationAndForceSetTargetState(false);
            }
        });
    animations.Enqueue([=, this](Callback resume) {
        // Set when the step plays rather than when it is queued, so that ShowCurrentTier finds the
        // old tier until then. Scrolling and walking run together, and the avatar's arrival
        // resumes the queue.
        currentTierIndex = to;
        ScrollTo(to, 0.4f);
        avatar->MoveTo(next->AvatarAnchor(), resume);
    });
    animations.Enqueue([next](Callback resume) { next->AnimateHighlightStatus(true, resume); });
}

void TargetBlasterTierList::GrantReward(Row& row, Callback onComplete) const {
    // Has to call back even with nothing to grant, or the queue would stop here. Otherwise it goes
    // on when the rewards view closes.
    if (resultsData->GrantedRewards.IsEmpty()) return onComplete();
    row.RewardGrantAnimation();
    RewardAnimationSequencer::ShowObtainRewardsView({.GrantedRewards = resultsData->GrantedRewards,
                                                     .OnClose = std::move(onComplete),
                                                     .CurrencyLayoutRect = row.RewardItemLayoutRect().Owner()});
}

void TargetBlasterTierList::PlaySaveTierAnimation(Callback onComplete) {
    // The old tier is the one that was saved, so it lights up again and the avatar does not move.
    Ref const row(RowOf(resultsData->OldTierIndex));
    animations.Enqueue([row](Callback resume) { row->AnimateHighlightStatus(true, resume); });
    Play(std::move(onComplete));
}

void TargetBlasterTierList::Play(Callback onComplete) {
    // Kept in the member and not in the queued step, as OnDisable throws the queue away. Whichever
    // of this step and OnEnable comes first empties it, so the callback runs once.
    whenPlayed = std::move(onComplete);
    animations.EnqueueImmediateConsuming([this] { SafeInvoke(std::exchange(whenPlayed, {})); });
    animations.Start();
}
