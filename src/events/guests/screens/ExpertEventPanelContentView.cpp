/*
 * Plays the show in which waiting points move from the wallet into the reward bar. OnShown waits
 * for the end of a frame and calls AnimateProgress, which applies the points, queues the wallet,
 * the bar stretches, the rewards and the gift boxes, and ends in Finish. Finish unlocks input,
 * refreshes the state and may start another round for points won in boxes. The granted rewards are
 * held in playing from ApplyPoints to Finish, and the queue in show, which OnDisable cancels.
 */
#include "events/guests/screens/ExpertEventPanelContentView.h"

#include "app/Quizora.h"
#include "core/scene/ImageElementExtensions.h"
#include "events/guests/screens/ExpertEventRewardProgressBar.h"
#include "events/screens/page/EventView.h"
#include "lobby/experts/PlayerExpertStore.h"
#include "player/User.h"
#include "rewards/screens/reveal/RewardAnimationSequencer.h"
#include "rewards/screens/topbar/TopBar.h"
#include "ui/ScreenKit.h"
#include "ui/animators/FlyingObject.h"
#include "ui/format/TextFormatter.h"
#include "ui/sound/SoundManager.h"
#include "ui/tween/TweenAnimator.h"
#include "ui/tween/TweenHelper.h"

namespace View {

static constexpr int MOST_FLYING_ICONS = 10;

void ExpertEventPanelContentView::Initialize(std::shared_ptr<LiveCollectionEvent> event, ::EventView& page,
                                             Callback introComplete) {
    collectionEvent = std::move(event);
    eventView = page;
    onIntroComplete = std::move(introComplete);
    // ExpertOwned reads collectionEvent, so the event has to be stored first.
    ExpertEventHelper::FixInitialPlayerBucket(*collectionEvent, ExpertOwned());
    auto const icon = collectionEvent->CollectionPointIcon();
    ImageExtensions::SetSpriteHideIfNull(*walletIcon, icon);
    walletPointText->SetText(TextFormatter::Commas(collectionEvent->Progress()->UnAppliedProgress()));
    progressBarRewards->Initialize(collectionEvent, icon);
}

bool ExpertEventPanelContentView::ExpertOwned() const {
    auto const expert = Expert();
    return expert && PlayerExpertStore::IsExpertOwned(expert->Reference);
}

void ExpertEventPanelContentView::OnShown() {
    Waiting::AtFrameEnd(*this, 1, [this] { AnimateProgress(); });
}

// Whoever leaves midway finds everything in its place when he comes back.
void ExpertEventPanelContentView::OnDisable() {
    if (!show.InProgress()) return;
    show.Cancel();
    // A fresh queue is not in progress, so the next OnShown can start a show.
    show = ActionQueue();
    iconInstantiator->DestroyAllObjects();
    wallet->SetActive(false);
    Finish();
}

void ExpertEventPanelContentView::ToggleInput(bool enabled) {
    TopBar::ToggleInput(enabled);
    if (eventView) eventView->ToggleInput(enabled);
}

void ExpertEventPanelContentView::UpdateState() { progressBarRewards->UpdateState(); }

void ExpertEventPanelContentView::AnimateProgress() {
    int const points = collectionEvent->Progress()->UnAppliedProgress();
    // The intro still has to be reported as complete, or whoever waits for the callback would wait
    // on.
    if (points < 1 || show.InProgress()) {
        SafeInvoke(onIntroComplete);
        return;
    }
    // This and the bar's value are read before ApplyPoints, which can change them: the bar must
    // start where it stood, and an expert won just now must count as not owned yet.
    bool const expertOwned = ExpertOwned();
    int const barValue = collectionEvent->Progress()->AppliedProgress;
    ToggleInput(false);
    try {
        playing = ExpertEventHelper::ApplyPoints(*collectionEvent, *Quizora::User);
    } catch (std::exception const& error) {
        Com::Tarv::Utilities::Log::Exception("ExpertEventPanel", error);
        // Here playing is still empty, so Finish gives input back but starts no new round.
        return Finish();
    }
    // They have to wait. A box that was won may have filled the wallet again, so its amount doesn't tell.
    if (playing.RewardTiers.empty() && collectionEvent->Progress()->AppliedProgress == barValue) return Finish();
    playing.GrantedRewards.PrepareForAnimations();

    show = ActionQueue(*this);
    show.Enqueue([this, points](Callback resume) {
        walletPointText->SetText(TextFormatter::Commas(points));
        OpenWallet(resume);
    });
    // This step takes no callback, so the bar can fill while the icons fly.
    show.EnqueueImmediateConsuming([this, points] { TweenPointsFromWallet(points); });
    QueueRewards(show, points, barValue, expertOwned);
    show.Enqueue([this](Callback resume) {
        RewardAnimationSequencer::ShowBoxesAndPostRewards(playing.GrantedRewards, std::move(resume));
    });
    show.EnqueueImmediateConsuming([this] { Finish(); });
    ActionQueue(show).Start();
}

// From reward to reward, and from bucket to bucket.
void ExpertEventPanelContentView::QueueRewards(ActionQueue& queue, int points, int barValue, bool expertOwned) {
    int const lastBucket = ExpertEventHelper::GetMaxBucket(*collectionEvent);
    int bucket = playing.RewardTiers.empty() ? 0 : playing.RewardTiers.front().Bucket;
    bool finished = bucket == lastBucket && playing.WasPlayerFinishedBeforeGranting;
    int left = points;
    // Say the bar stands at 30, 90 points come in, and the bucket has tiers at 50 and 100. The
    // first stretch is 20 and leaves 70, the second is 50 and leaves 20. The bucket's top is
    // reached, so the bar restarts at 0 and the last 20 points run there.
    for (Tier const& tier : playing.RewardTiers) {
        int const stretch = tier.BasePoints - barValue;
        QueueBar(queue, barValue, stretch);
        barValue = tier.BasePoints;
        left -= stretch;
        // The steps run later than this loop, so they capture their own copies of tier and
        // finished.
        queue.EnqueueImmediateConsuming(
            [this, tier, finished] { progressBarRewards->SetRewardProgressTextToReward(tier, finished); });
        queue.Enqueue([this, tier, expertOwned](Callback resume) { AnimateReward(tier, expertOwned, resume); });
        // From the next tier on, an expert gets the ordinary reward animation.
        expertOwned = expertOwned || ExpertEventHelper::IsExpert(tier);

        if (barValue < ExpertEventHelper::GetMaxRewardForBucket(*collectionEvent, bucket)->BasePoints) continue;
        finished = finished || bucket == lastBucket;
        // The last bucket repeats: from there the bar restarts with the same length.
        bucket = std::min(bucket + 1, lastBucket);
        barValue = 0;
        int const length = ExpertEventHelper::GetMaxRewardForBucket(*collectionEvent, bucket)->BasePoints;
        queue.Enqueue([this, length, bucket](Callback resume) {
            progressBarRewards->ResetProgressBarForNextTier(length, bucket, resume);
        });
    }
    if (left > 0) QueueBar(queue, barValue, left);
}

void ExpertEventPanelContentView::QueueBar(ActionQueue& queue, int from, int points) {
    // A stretch of 3 points gives a delay of 0.2 seconds, one of 25 points 0.06. The lower bound
    // of 1 keeps a stretch of 0 from dividing by zero.
    float const delay = POINT_ANIM_TIME / static_cast<float>(std::clamp(points, 1, MOST_FLYING_ICONS));
    queue.Enqueue([=, this](Callback resume) {
        progressBarRewards->AnimateProgressBarToProgress(from, points, POINT_ANIM_TIME, delay, resume);
    });
}

void ExpertEventPanelContentView::AnimateReward(Tier const& tier, bool expertOwned, Callback onComplete) {
    if (ExpertEventHelper::IsExpert(tier) && !expertOwned)
        progressBarRewards->AnimateNewExpertGrant(tier, playing.GrantedRewards, std::move(onComplete));
    else
        progressBarRewards->AnimateRewardForTier(tier, playing.GrantedRewards, std::move(onComplete));
}

void ExpertEventPanelContentView::Finish() {
    bool const mayHaveWonPoints = !playing.GrantedRewards.GiftBoxRewards.empty();
    playing = {};
    ToggleInput(true);
    UpdateState();
    SafeInvoke(onIntroComplete);
    // Boxes may have brought points for this same event. The test for activity keeps a page that
    // is no longer shown from starting a new round.
    if (mayHaveWonPoints && Owner().ActiveInHierarchy() && collectionEvent->Progress()->UnAppliedProgress() > 0)
        OnShown();
}

// The wallet.

void ExpertEventPanelContentView::OpenWallet(Callback onComplete) {
    wallet->SetActive(true);
    tweenAnimator->PlayAnimationByName("show_wallet", std::move(onComplete));
}

void ExpertEventPanelContentView::HideWallet() {
    // Switched off only when the animation has ended, else it would not be seen.
    tweenAnimator->PlayAnimationByName("hide_wallet", [this] { wallet->SetActive(false); });
}

void ExpertEventPanelContentView::TweenPointsFromWallet(int points) {
    SoundManager::PlaySound("star");
    TweenHelper::TweenCount(*walletPointText, points, 0, POINT_ANIM_TIME, TextFormatter::Commas);
    // 3 points send 3 icons and 25 send 10, while the number in the wallet counts down from the
    // full amount.
    int const count = std::min(points, MOST_FLYING_ICONS);
    for (auto* const icon :
         iconInstantiator->InstantiateMany<FlyingObject>(count, eventView->GetEventSpecificPrefab("flying_object")))
        icon->SetSprite(collectionEvent->CollectionPointIcon());
    tweenAnimator->PlayAnimationByName("add_points", [this] {
        iconInstantiator->DestroyAllObjects();
        HideWallet();
    });
}

}
