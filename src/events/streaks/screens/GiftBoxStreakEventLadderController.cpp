/*
 * Lays out the ladder as a list of rows with the player standing on one of them, and plays how a
 * match moves the player. Initialize must come first, since it stores the ladder, the options and
 * the visible range that the other methods work from. Each queued Play method adds its movements
 * to progressQueue, sets currentTierIndex to the final tier and leaves it to Play to start the
 * queue. The callback waits in whenPlayed, so it survives when the ladder is hidden halfway.
 */
#include "events/streaks/screens/GiftBoxStreakEventLadderController.h"

#include "events/streaks/screens/GiftBoxStreakRewardTierListEntry.h"
#include "events/streaks/screens/LadderAvatar.h"
#include "rewards/screens/reveal/RewardAnimationSequencer.h"
#include "ui/ScreenKit.h"
#include "ui/lists/ScrollList.h"
#include "ui/sound/SoundManager.h"

template <> struct Describe<GiftBoxStreakEventLadderController> {
    using Self = GiftBoxStreakEventLadderController;
    static constexpr std::string_view name = "GiftBoxStreakEventLadderController";
    static constexpr FieldList fields{Member<&Self::tierList>, Member<&Self::player>};
};
template struct Registered<GiftBoxStreakEventLadderController>;

void GiftBoxStreakEventLadderController::Initialize(GiftboxStreakEventLadder const& shown, int tier, Options view) {
    // Ladder and options are stored before the rows are made, because InitializeTierEntry reads
    // both.
    ladder = shown;
    options = std::move(view);
    // The clamp needs a ladder of at least one tier.
    currentTierIndex = std::clamp(tier, 0, shown.TierCount() - 1);
    int const around = options.TiersVisibleOnEachSide.value_or(shown.TierCount());
    // The range is cut off at both ends of the ladder. With 10 tiers, the player on 4 and 2
    // visible on each side, it runs from 2 to 6; on tier 0 it runs from 0 to 2.
    firstTierIndex = std::max(currentTierIndex - around, 0);
    int const last = std::min(currentTierIndex + around, shown.TierCount() - 1);
    std::vector tiers(shown.Tiers().begin() + firstTierIndex, shown.Tiers().begin() + last + 1);
    // The highest tier becomes the first item, so that the ladder climbs upwards. RowOf and
    // ScrollTo count back from the end for this reason.
    std::ranges::reverse(tiers);
    tierList->AddItemsAndInit<Row>(
        tiers, [this](Row& row, auto const& shownTier, int) { InitializeTierEntry(row, shownTier); });
    player->Initialize();
    ShowCurrentTier();
    // New rows have their places once they are laid out.
    if (ActiveAndEnabled()) Waiting::AtFrameEnd(*this, 1, [this] { ShowCurrentTier(); });
}

// The ladder may have moved already; the match is shown from where it began.
void GiftBoxStreakEventLadderController::InitializeTierEntry(Row& row, GiftboxStreakEventLadderTier const& tier) const {
    int const index = tier.TierIndex, highest = ladder->Player().HighestReachedTierIndex;
    // Prizes granted by the match on show still count as unclaimed, so that their animation can
    // reveal them. With 5 as the highest tier reached and a grant for 5, tiers 0 to 4 are claimed
    // and 5 is not.
    bool const claimed = index <= highest && !options.GrantedRewards.contains(index);
    bool const passOffered = ladder->EligibleForPremiumTrack(), hasPass = ladder->PremiumTrackUnlocked();
    row.Initialize(
        {.EventReference = ladder->Event().Reference,
         .TierIndex = index,
         .TierCount = ladder->TierCount(),
         .ShowHighlightedBackground = index == currentTierIndex && options.HighlightCurrentTier,
         .ShowTierCompleteGraphic = index < currentTierIndex,
         .ShowLostOnTierGraphic =
             index == highest && index != currentTierIndex && index != currentTierIndex + options.TiersChanged,
         .MainReward = tier.Reward,
         .MainRewardClaimed = claimed,
         .ShowPremiumTrack = passOffered,
         .ShowPremiumTrackLock = !hasPass,
         .PremiumReward = tier.PremiumReward,
         .PremiumRewardClaimed = passOffered && hasPass && claimed,
         .LockedPremiumRewardTapAction = passOffered && !hasPass ? options.TierPremiumButtonAction : Callback()});
}

void GiftBoxStreakEventLadderController::ShowCurrentTier() {
    ScrollTo(currentTierIndex, 0);
    player->StandAt(RowOf(currentTierIndex).AvatarAnchor());
}

GiftBoxStreakRewardTierListEntry& GiftBoxStreakEventLadderController::RowOf(int tier) const {
    // Turns a tier into its place in the reversed list. With tiers 2 to 6 on show, tier 4 is item
    // 5 - 1 - (4 - 2) = 2. The tier must lie within the visible range.
    return *Ref(tierList->GetItemAtIndex<Row>(tierList->ItemCount() - 1 - (tier - firstTierIndex)));
}

// What comes next stays in view above it.
void GiftBoxStreakEventLadderController::ScrollTo(int tier, float seconds, Callback onComplete) {
    float const below = tierList->Transform().Size().y * 0.6f;
    tierList->ScrollToItem(tierList->ItemCount() - 1 - (tier - firstTierIndex), below, seconds, std::move(onComplete));
}

void GiftBoxStreakEventLadderController::OnEnable() {
    // A callback still waiting here means the ladder was hidden while it played. It is called now
    // in place of the lost movements, and is taken out of whenPlayed first so that it runs once.
    if (whenPlayed) return SafeInvoke(std::exchange(whenPlayed, {})), void();
    if (ladder) Waiting::AtFrameEnd(*this, 1, [this] { ShowCurrentTier(); });
}

// Its movements have ended, and nobody would go on with the queue.
void GiftBoxStreakEventLadderController::OnDisable() {
    // The queue is replaced so that later movements start from an empty one. whenPlayed is kept on
    // purpose, for OnEnable to call.
    progressQueue.Cancel();
    progressQueue = ActionQueue(*this);
}

// Ends every queued sequence: the movements must be in the queue already, because the closing
// delay and the callback go behind them before it starts.
void GiftBoxStreakEventLadderController::Play(Callback onComplete) {
    whenPlayed = std::move(onComplete);
    progressQueue.EnqueueDelay(*this, 1);
    progressQueue.EnqueueImmediateConsuming([this] { SafeInvoke(std::exchange(whenPlayed, {})); });
    progressQueue.Start();
}

void GiftBoxStreakEventLadderController::PlayStreakWinAndGrantReward(Callback onComplete) {
    progressQueue.EnqueueDelay(*this, 0.3f);
    // A climb stops at the top step. From tier 3 with 2 tiers gained it plays 4 and then 5; from
    // the last tier the loop does nothing, and the callback still comes.
    int const reached = std::min(currentTierIndex + options.TiersChanged, ladder->TierCount() - 1);
    for (int tier = currentTierIndex + 1; tier <= reached; ++tier) {
        // The rows are looked up now and captured by value, as the steps run long after this loop
        // has moved on.
        Ref const before(RowOf(tier - 1)), next(RowOf(tier));
        progressQueue.Enqueue([=, this](Callback resume) { ScrollTo(tier, 0.3f, resume); });
        progressQueue.Enqueue([=, this](Callback resume) {
            before->AnimateHighlightStatus(false);
            player->MoveTo(next->AvatarAnchor(), resume);
        });
        progressQueue.Enqueue([=](Callback resume) {
            SoundManager::PlaySound("streak-up");
            next->AnimateHighlightStatus(true);
            before->AnimateCompleteStatus(resume);
        });
        QueueGrantReward(tier);
    }
    // Set at once, not when the movements end, so that a later ShowCurrentTier puts the player on
    // the final tier.
    currentTierIndex = reached;
    Play(std::move(onComplete));
}

// Boxes are opened after the dialog.
void GiftBoxStreakEventLadderController::QueueGrantReward(int tier) {
    auto const granted = options.GrantedRewards.find(tier);
    // A tier without an entry queues nothing. With an entry, the row's own grant animation is
    // queued even if each reward in it was skipped.
    if (granted == options.GrantedRewards.end()) return;
    Ref const row(RowOf(tier));
    for (auto const& reward : granted->second) {
        if (reward.GrantedReward.IsEmpty() || !reward.GrantedReward.GiftBoxRewards.empty()) continue;
        progressQueue.Enqueue([row, reward](Callback resume) {
            RewardAnimationSequencer::ShowObtainRewardsView(
                {.GrantedRewards = reward.GrantedReward,
                 .OnClose = resume,
                 .CurrencyLayoutRect = row->RewardLayoutRect(reward.IsPremiumReward),
                 .SuppressPostRewardAnims = true});
        });
    }
    progressQueue.Enqueue([row](Callback resume) { row->RewardGrantAnimation(resume); });
}

void GiftBoxStreakEventLadderController::PlayStreakLoss(Callback onComplete) {
    Ref const lost(RowOf(currentTierIndex)), bottom(RowOf(0));
    progressQueue.EnqueueDelay(*this, 0.3f);
    progressQueue.Enqueue([lost](Callback resume) {
        SoundManager::PlaySound("streak-lost");
        lost->AnimateTargetMissed(resume);
    });
    progressQueue.Enqueue([=, this](Callback resume) {
        // Scrolling gets no callback and runs alongside the player's move; the queue waits for the
        // move alone.
        ScrollTo(0, 0.5f);
        tierList->ForEach<Row>([](Row& row) { row.ShowIncomplete(); });
        player->MoveTo(bottom->AvatarAnchor(), resume);
    });
    progressQueue.Enqueue([=](Callback resume) {
        // Off comes before on, because a loss on tier 0 makes both the same row, which must end up
        // highlighted.
        lost->AnimateHighlightStatus(false);
        bottom->AnimateHighlightStatus(true, resume);
    });
    currentTierIndex = 0;
    Play(std::move(onComplete));
}

void GiftBoxStreakEventLadderController::PlayStreakStay(Callback onComplete) {
    Ref const row(RowOf(currentTierIndex));
    progressQueue.EnqueueDelay(*this, 0.3f);
    progressQueue.Enqueue([row](Callback resume) { row->AnimateHighlightStatus(true, resume); });
    Play(std::move(onComplete));
}

void GiftBoxStreakEventLadderController::PlayCurrentTierLoss() { RowOf(currentTierIndex).AnimateTargetMissed(); }
