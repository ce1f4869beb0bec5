// The part of VedodovurMachineView that moves: prizes that come and go in the globe, a pull, another bet, a discount.
#include "core/flow/keys/RewardKeys.h"
#include "core/scheduling/GroupLock.h"
#include "events/capsules/screens/CapsuleHeap.h"
#include "events/capsules/screens/VedodovurMachineView.h"
#include "events/capsules/screens/VedodovurViewCapsule.h"
#include "rewards/RewardPayloads.h"
#include "rewards/screens/items/ItemAmountDisplay.h"
#include "ui/ScreenKit.h"
#include "ui/buttons/JButton.h"
#include "ui/buttons/LabelBadge.h"
#include "ui/lists/ScrollList.h"
#include "ui/sound/SoundManager.h"
#include "ui/tween/TweenHelper.h"

namespace {

// Steps count from 0 to 29, so ShuffleDelay divides by 29 to reach exactly 1 at the last one.
// Below 2 it would divide by zero.
constexpr int shuffleSteps = 30;
// One way of a movement that goes out and comes back: 0.275 seconds.
constexpr float halfABetChange = VedodovurMachineView::BET_TRANSITION_ANIMATION_TIME * 0.5f;

// From a blur to one prize after the other.
float ShuffleDelay(int step) { return 0.03f + 0.5f * std::pow(static_cast<float>(step) / (shuffleSteps - 1), 6.0f); }

void ScaleTo(SceneObject& object, float scale, float seconds, Ease ease, Callback onComplete) {
    Tweens::Scale(object, {scale, scale}, seconds)->SetEase(ease).SetOnComplete(std::move(onComplete));
}

void ScaleThereAndBack(SceneObject& object, float scale, Callback onComplete) {
    Tweens::Scale(object, {scale, scale}, halfABetChange)
        ->SetEase(Ease::OutQuint)
        .PingPong()
        .SetOnComplete(std::move(onComplete));
}

// From 0 to 1 while a bet changes.
void Count(SceneObject& owner, std::function<void(float)> step, Callback onComplete) {
    Tweens::Value(owner, 0, 1, VedodovurMachineView::BET_TRANSITION_ANIMATION_TIME, std::move(step))
        ->SetOnComplete(std::move(onComplete));
}

}

// The globe shows what else is in it.

void VedodovurMachineView::BeginIdleAnimations(bool firstTime) {
    // Drops a start that is still waiting, so that two calls in a row don't leave two timers
    // behind.
    Waiting::Cancel(idleRewardCyclingSchedule);
    idleRewardCyclingSchedule = Waiting::After(*this, firstTime ? 0 : 2.2, [this] {
        // A cycle from an earlier call may still be running; without this, two would pull at the
        // same scale.
        CancelIdleAnimations();
        RunIdleCycle();
    });
}

// The prize is swapped between the pop out and the pop in, where the change is least visible. The
// size is asked again after each pass: with one prize left the cycle ends, as there is no other to
// show.
void VedodovurMachineView::RunIdleCycle() {
    idleRewardCyclingTween = TweenHelper::PopOutDoSomethingAndPopBackIn(
        rewardPickerItemDisplay->Owner(), 1.08f, 0.8f, [this] { SetRewardPickerToDisplayRandomRemainingReward(); },
        [this] {
            if (allRemainingItemsInMachineByCapsuleReference.size() > 1) RunIdleCycle();
        });
    idleRewardCyclingTween.AddDelay(2);
}

void VedodovurMachineView::CancelIdleAnimations() {
    idleRewardCyclingTween.Cancel();
    // The member is emptied before the old handle is cancelled, so no stale handle stays behind.
    Waiting::Cancel(std::exchange(idleRewardCyclingSchedule, {}));
    // A cancelled tween stops where it is, so a prize caught in mid-pop would keep that size.
    rewardPickerItemDisplay->Owner().Transform().SetScale({1, 1});
}

// A pull.

void VedodovurMachineView::AnimatePullItem(VedodovurMachinePuller::PullItemResult const& pullItemResult,
                                           Callback onComplete) {
    // The idle cycle changes the same prize display that the shuffle and the reveal use, so it has
    // to stop first.
    CancelIdleAnimations();
    ActionQueue queue(*this);
    queue.Enqueue([this](Callback resume) {
        TweenHelper::PopOut(playButton->Owner(), 1, 0.16f).SetOnComplete([this, resume] {
            playButton->SetActive(false);
            resume();
        });
    });
    // Counted now, while the queue is built. With a single prize the shuffle would show the same
    // one thirty times.
    if (allRemainingItemsInMachineByCapsuleReference.size() >= 2) EnqueueShuffle(queue);
    EnqueueReveal(queue, pullItemResult);
    queue.EnqueueDelay(*this, 0.26f);
    // Runs between the two delays, while the button is hidden, so whatever the caller refreshes on
    // it is done before it pops in again.
    queue.EnqueueImmediateConsuming(std::move(onComplete));
    queue.EnqueueDelay(*this, 0.16f);
    queue.EnqueueImmediateConsuming([this] {
        // Scaled to nothing before it is activated; the other way round it could flash at its old
        // size.
        playButton->Transform().SetScale({0, 0});
        playButton->SetActive(true);
        TweenHelper::PopIn(playButton->Owner(), 1.15f, 0.24f);
    });
    // The local queue is gone when this returns, seconds before the last step, so the member keeps
    // a copy.
    animation = queue;
    queue.Start();
}

void VedodovurMachineView::EnqueueShuffle(ActionQueue& queue) {
    queue.EnqueueImmediateConsuming([this] {
        SoundManager::PlaySound("capsule-tumble");
        // Adds up the delays of all the steps, about 3.2 seconds, so that heap and handle come to
        // rest with the last prize. A change to ShuffleDelay carries over by itself.
        float seconds = 0;
        for (int step = 0; step < shuffleSteps; ++step) seconds += ShuffleDelay(step);
        heap->Tumble(seconds);
        // Four full turns of 360 degrees end where they began. Starting from 0 gives each pull the
        // same four.
        handle->Transform().SetRotation(0);
        Tweens::Rotate(*handle, -1440, seconds)->SetEase(Ease::OutCubic);
    });
    // The delays barely grow at first: 0.03 seconds at step 0, about 0.04 at step 15 and 0.53 at
    // step 29.
    for (int step = 0; step < shuffleSteps; ++step) {
        queue.EnqueueImmediateConsuming([this, step] {
            SetRewardPickerToDisplayRandomRemainingReward();
            // Sounds at every third step while the prizes race past, then at each one from step
            // 21: 7 ticks and 9 more.
            if (step % 3 == 0 || step > shuffleSteps * 2 / 3) SoundManager::PlaySound("capsule-tick");
        });
        queue.EnqueueDelay(*this, ShuffleDelay(step));
    }
}

// The capsule lands and opens, what was in it goes to the player, and its place in the window is ticked off.
void VedodovurMachineView::EnqueueReveal(ActionQueue& queue, VedodovurMachinePuller::PullItemResult const& result) {
    // A reference here, but the capture further down copies what it names, so the queued step
    // doesn't depend on the caller's result staying alive.
    auto const& granted = result.GrantedRewards;
    queue.EnqueueImmediateConsuming([this, result] {
        auto const all = result.GrantedRewards.AllItemsGranted().AsItemAmountsList();
        // The globe has room for one item, so the first stands for all; the rewards view below
        // gets the whole grant. If no item was granted, the globe keeps what it shows.
        if (!all.empty())
            SetRewardPickerToDisplayReward({result.CapsuleReference, Model::ItemAmountWithData(all.front())});
        rewardPickerCapsule->SetTrigger("Land");
        SoundManager::PlaySound("capsule-land");
    });
    queue.EnqueueDelay(*this, 0.4f);
    queue.Enqueue([this](Callback resume) {
        rewardPickerCapsule->SetTrigger("Open");
        SoundManager::PlaySound("capsule-open");
        TweenHelper::PopIn(rewardPickerItemDisplay->Owner(), 1.22f, 0.32f).SetOnComplete(resume);
    });
    queue.EnqueueDelay(*this, 0.22f);
    queue.Enqueue([this, granted](Callback resume) {
        // resume goes along as OnClose, so the queue stands still until the rewards view is
        // closed. Only then is the capsule emptied.
        EventManager::Trigger(EventKeys::ShowObtainRewardsView,
                              {.GrantedRewards = granted,
                               .OnClose = resume,
                               .CurrencyLayoutRect = rewardPickerItemDisplay->ItemLayoutRect().Owner()});
    });
    queue.EnqueueImmediateConsuming([this] { rewardPickerCapsule->SetTrigger("Empty"); });
    queue.EnqueueDelay(*this, 0.1f);

    auto const* const known = featuredItemsByCapsuleReference.get_if(result.CapsuleReference);
    // Leaves out only the scroll and the tick. The steps queued above stay, and the caller's steps
    // follow them directly.
    if (!known || !*known) return;
    Ref<VedodovurViewCapsule> const cell = *known;
    queue.Enqueue([this, cell](Callback resume) {
        // The index is looked up when the step runs, so it fits the list as it is then.
        featuredItemsList->ScrollToItemOnFrameEnd(ListExtensions::IndexOf(featuredItemsList->Items(), cell->Owner()),
                                                  10, 0.3f, resume);
    });
    queue.Enqueue([cell](Callback resume) {
        SoundManager::PlaySound("capsule-collected");
        // Goes on only when the capsule's clip reports its end; until then neither the pull's
        // onComplete nor the button's return can come.
        cell->AnimateBecomingClaimed(resume);
    });
}

void VedodovurMachineView::AnimateEarnCompletionReward(GrantedRewards const& grantedRewards, Callback onComplete) {
    EventManager::Trigger(EventKeys::ShowItemClaimModal,
                          {.Title = TranslationStore::GetText("item_claim_modal.title.vedodovur_completion_reward"),
                           .GrantedRewards = grantedRewards,
                           .OnComplete = std::move(onComplete)});
}

// Another bet.

void VedodovurMachineView::AnimateBetChange(VedodovurMachineViewModel const& dataWithNewBet, Callback onBetSwitchover,
                                            Callback onComplete) {
    // Without a bet the bonus counts as 1, the value that shows no badge.
    auto const bonusOf = [](VedodovurMachineViewModel const& data) {
        return data.CurrentBet ? data.CurrentBet->BonusMultiplierToDisplay : 1;
    };
    ActionQueue queue(*this);
    queue.EnqueueImmediateConsuming([this, dataWithNewBet] { SetUpPlayButtonCostDisplay(dataWithNewBet); });
    // Both bonuses are taken while the queue is built, before the switchover can replace
    // currentViewData.
    queue.Enqueue([=, this, oldBonus = bonusOf(currentViewData), newBonus = bonusOf(dataWithNewBet)](Callback resume) {
        GroupLock lock(resume);
        // One key for each animation started below, the fifth only with a completion reward. A key
        // that nobody uses would hold the queue for good. All are taken before the first start,
        // because the badge may finish at once when neither bet has a bonus.
        auto const keys = lock.GetNewKeys(dataWithNewBet.MachineCompleteReward ? 5 : 4);
        AnimateBetBonusBadgeTransition(oldBonus, newBonus, keys[0]);
        AnimateRewardPickerBetChangePop(keys[1]);
        auto const newItems = ByCapsule(dataWithNewBet.AllRemainingItemsInMachine);
        Count(
            Owner(), [this, newItems](float t) { UpdateRewardPickerCurrentlyDisplayedItem(newItems, t); }, keys[2]);
        Count(
            Owner(), [=, this](float t) { UpdateUnclaimedFeaturedItems(dataWithNewBet.CapsulesToVisualize, t); },
            keys[3]);
        if (auto const& reward = dataWithNewBet.MachineCompleteReward)
            Count(
                Owner(), [this, item = reward->Item](float t) { UpdateCompletionReward(item, t); }, keys[4]);
    });
    // Comes after the whole group, so the counts have reached the new values when the data change,
    // and before onComplete, so the caller finds the new bet in place.
    queue.EnqueueImmediateConsuming(std::move(onBetSwitchover));
    queue.EnqueueImmediateConsuming(std::move(onComplete));
    animation = queue;
    queue.Start();
}

// A bonus of 1 is none, and shows no badge.
void VedodovurMachineView::AnimateBetBonusBadgeTransition(float oldBonus, float newBonus, Callback onComplete) {
    bool const before = oldBonus != 1;
    bool const after = newBonus != 1;
    SceneObject& badge = *betBonusBadge->LabelObject();
    badge.SetActive(before || after);
    // onComplete still has to be called, or its key would stay open and the bet change would never
    // end.
    if (!before && !after) return onComplete();
    // A badge that leaves keeps its old number to the end; one that appears has the new number
    // from the start.
    SetBetBonusBadgeMultiplierText(before ? oldBonus : newBonus);

    if (before && after) {
        badge.Transform().SetScale({1, 1});
        GroupLock lock(onComplete);
        ScaleThereAndBack(badge, 1.22f, lock.GetNewKey());
        // From 2 to 4 the text passes 3 at half time, while the badge is at its largest.
        Count(
            badge, [=, this](float t) { SetBetBonusBadgeMultiplierText(std::lerp(oldBonus, newBonus, t)); },
            lock.GetNewKey());
        return;
    }
    // From 1 to 3 the badge starts at 0.7, grows to 1.22 and settles at 1. From 3 to 1 it starts
    // at 1, swells to 1.15, shrinks to 0.7 and is then switched off.
    badge.Transform().SetScale(before ? Vector2{1, 1} : Vector2{0.7f, 0.7f});
    // Held as a Ref, since capturing the reference by value would copy the object it names.
    ScaleTo(badge, before ? 1.15f : 1.22f, halfABetChange, Ease::OutQuint, [=, shown = Ref(badge)] {
        ScaleTo(*shown, before ? 0.7f : 1, halfABetChange, Ease::InQuint, [=] {
            shown->SetActive(after);
            onComplete();
        });
    });
}

void VedodovurMachineView::AnimateRewardPickerBetChangePop(Callback onComplete) {
    GroupLock lock(std::move(onComplete));
    SceneObject& item = rewardPickerItemDisplay->ItemLayoutRect().Owner();
    item.Transform().SetScale({1, 1});
    // Made transparent before it is activated, so the starburst fades in from nothing even if an
    // earlier one stopped midway.
    rewardPickerStarburst->Get<CanvasGroup>()->SetAlpha(0);
    rewardPickerStarburst->SetActive(true);
    Tweens::Alpha(*rewardPickerStarburst, 1, halfABetChange)
        ->SetEase(Ease::OutQuint)
        .PingPong()
        .SetOnComplete([this, ended = lock.GetNewKey()] {
            rewardPickerStarburst->SetActive(false);
            ended();
        });
    ScaleThereAndBack(item, 1.12f, lock.GetNewKey());
}

// A discount.

ActionQueue VedodovurMachineView::CreateAnimationQueueForViewDiscount(VedodovurMachineViewModel const& viewData) {
    // Puts the full price back first, because the count below starts from it.
    ResetVedodovurDiscountView(viewData);
    ActionQueue queue(*this);
    queue.Enqueue([this](Callback resume) {
        Tweens::MoveLocal(*rewardPickerButtonTextLayoutRect, RaisedCostPosition(), rewardPickerButtonTextAnimMoveTime)
            ->SetOnComplete(resume);
    });
    queue.EnqueueDelay(*this, costValueChangeAnimDelay);
    // Both costs are dereferenced, so the data must have a base cost and a cost. The amounts are
    // copied into the step, which may run long after viewData is gone.
    queue.Enqueue([this, from = viewData.BaseCost->Amount, to = viewData.Cost->Amount](Callback resume) {
        TweenHandleExtensions::AddOnComplete(TweenHelper::TweenCash(*rewardPickerCostText, from, to, 0.5f), resume);
    });
    queue.EnqueueDelay(*this, oldCostActiveAnimDelay);
    queue.EnqueueImmediateConsuming([this] { rewardPickerOldCostObject->SetActive(true); });
    queue.EnqueueDelay(*this, costStrikeoutAnimDelay);
    queue.EnqueueImmediateConsuming([this] { textStrikeout->SetActive(true); });
    return queue;
}
