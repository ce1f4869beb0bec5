/*
 * Runs the opening of a bought bank as one queue of steps. ShowBoxOpening stores the rewards,
 * holds them back from the top bar and sets up a new pig; the queue then waits for a tap, breaks
 * the pig, plays a card for each reward and closes the view. Steps that take time have a second
 * form for skipping, which does not wait. The queued steps read `data` as they run, so it has to
 * stay until CloseView.
 */
#include "events/piggybank/screens/PiggyBankOpenView.h"

#include "app/Quizora.h"
#include "events/piggybank/screens/PiggyBankDisplay.h"
#include "player/User.h"
#include "rewards/screens/cards/RewardCardInfo.h"
#include "rewards/screens/reveal/TapAnywhere.h"
#include "rewards/screens/topbar/TopBar.h"
#include "ui/ScreenKit.h"
#include "ui/instantiators/PrefabInstantiator.h"
#include "ui/sound/SoundManager.h"

template <> struct Describe<PiggyBankOpenView> {
    using Self = PiggyBankOpenView;
    static constexpr std::string_view name = "PiggyBankOpenView";
    static constexpr FieldList fields{
        Member<&Self::rewardCardInfoInstantiator>,
        Member<&Self::piggyBankContainer>,
        Member<&Self::tapAnywhere>,
        Member<&Self::backgroundAnimator>,
    };
};
template struct Registered<PiggyBankOpenView>;

void PiggyBankOpenView::Initialize() {
    // The card is made once and used again for every opening, so further calls do nothing.
    if (rewardCardInfo) return;
    tapAnywhere->Stop();
    rewardCardInfo = rewardCardInfoInstantiator->Instantiate<RewardCardInfo>();
}

void PiggyBankOpenView::ShowBoxOpening(Data const& opening) {
    Initialize();
    data = opening;
    // Must follow the assignment above, as it takes the rewards from the view's own `data`.
    keptBack = TopBar::KeepBack(data.GrantedRewards);
    Owner().SetActive(true);
    isActive = true;
    ResetBox();
    PlayBoxAnimation();
}

void PiggyBankOpenView::ResetBox() {
    rewardCardInfo->Owner().SetActive(false);
    // A pig that has burst is not used again: the old one is destroyed, and a new one starts in
    // the given state.
    piggyBankContainer->DestroyObject();
    piggyBankDisplay = piggyBankContainer->Instantiate<PiggyBankDisplay>();
    piggyBankDisplay->Initialize(data.CurrentViewState);
}

void PiggyBankOpenView::PlayBoxAnimation() {
    SkippableActionQueue queue(*this);
    queue.EnqueueImmediateConsuming([this] { tapAnywhere->Stop(); });
    queue.EnqueueDelay(*this, 0.8f);
    queue.EnqueueImmediateConsuming([this] { piggyBankDisplay->PlayReadyAnimation(); });
    tapAnywhere->QueueGoOn(queue, "piggybank.tap_to_open");
    // Queued ahead of the break, so this one skip covers the break and the first card.
    tapAnywhere->QueueSkip(queue);
    // The first form hands `resume` to the pig, so the queue waits the 1.3 seconds of the break.
    // The skipping form starts the same animation and goes on at once.
    queue.Enqueue([this](Callback resume) { piggyBankDisplay->PlayBreakAnimation(resume); },
                  [this] { piggyBankDisplay->PlayBreakAnimation(); });
    bool first = true;
    for (auto const& reward : data.GrantedRewards.GrantedItems.BaseItemAmounts.AsItemAmountsList()) {
        // The first card is left out because the skip before the break still holds for it. With
        // three rewards, skips are queued before the break, the second card and the third.
        if (!std::exchange(first, false)) tapAnywhere->QueueSkip(queue);
        QueueCard(queue, reward);
    }
    queue.EnqueueImmediateConsuming([this] { backgroundAnimator->SetTrigger("Outro"); });
    queue.EnqueueDelay(*this, 0.6f);
    queue.EnqueueImmediateConsuming([this] { CloseView(); });
    queue.Start();
}

void PiggyBankOpenView::QueueCard(SkippableActionQueue& queue, Model::ItemAmount const& reward) {
    using AnimationType = RewardCardInfo::AnimationType;
    // The steps run after the loop has ended, so `reward` is copied into the function; a reference
    // into the list would dangle.
    auto const play = [this, reward](AnimationType type, Callback onShown) {
        piggyBankDisplay->PlayCardReleaseAnimation();
        SoundManager::PlaySound("Whoosh");
        std::string const& item = reward.ItemReference;
        rewardCardInfo->PlayCardAnimation(*Quizora::User, item, reward.Amount,
                                          data.GrantedRewards.GrantedItems.GetTotalAmountOfItemDueToBonus(item),
                                          data.GrantedRewards.GetLeftToAnimate(item), type, std::move(onShown));
    };
    queue.EnqueueImmediateConsuming([this] { rewardCardInfo->Owner().SetActive(true); });
    // The full animation resumes the queue when the card is shown. The skipping form passes an
    // empty callback, since nothing waits for it.
    queue.Enqueue([play](Callback resume) { play(AnimationType::Full, std::move(resume)); },
                  [play] { play(AnimationType::SkipAll, {}); });
    queue.EnqueueImmediateConsuming([this, item = reward.ItemReference] {
        // Recorded only after the card has played, because the card itself asks GetLeftToAnimate.
        // The total is marked, bonus included.
        data.GrantedRewards.RecordAnimated(item, data.GrantedRewards.GrantedItems.GetTotalAmount(item));
        tapAnywhere->Stop();
    });
    // Ends the stretch that a skip may pass over, so a tap on one card does not swallow the next.
    queue.EnqueueSkipCheckpoint();
    queue.EnqueueDelay(*this, 0.05f);
    tapAnywhere->QueueGoOn(queue);
}

void PiggyBankOpenView::CloseView() {
    Owner().SetActive(false);
    isActive = false;
    // What was held back is released before the top bar is told to update, so that the new values
    // can include it.
    keptBack.reset();
    TopBar::UpdateValues();
    // Comes last and takes the callback out first, so `OnClose` finds the view closed and may
    // start another opening without its data being cleared afterwards.
    SafeInvoke(std::exchange(data.OnClose, {}));
}

// The key goes through the same tap as the screen, so it cannot close the view in the middle of
// the queue.
void PiggyBankOpenView::OnBackKey() { tapAnywhere->Tap(); }
