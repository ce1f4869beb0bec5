#include "events/piggybank/screens/PiggyBankOpenView.h"

#include "app/Quizora.h"
#include "data/settings/SettingsStore.h"
#include "events/piggybank/screens/PiggyBankDisplay.h"
#include "player/User.h"
#include "rewards/screens/cards/RewardCardInfo.h"
#include "rewards/screens/topbar/TopBar.h"
#include "ui/ScreenKit.h"
#include "ui/buttons/JButton.h"
#include "ui/instantiators/PrefabInstantiator.h"
#include "ui/sound/SoundManager.h"

template <> struct Describe<PiggyBankOpenView> {
    using Self = PiggyBankOpenView;
    static constexpr std::string_view name = "PiggyBankOpenView";
    static constexpr FieldList fields{
        Member<&Self::rewardCardInfoInstantiator>, Member<&Self::piggyBankContainer>,
        Member<&Self::clickAnywhereButton>,        Member<&Self::tapHint>,
        Member<&Self::backgroundAnimator>,
    };
};
template struct Registered<PiggyBankOpenView>;

void PiggyBankOpenView::Initialize() {
    if (rewardCardInfo) return;
    ClearClickAnywhereActions();
    rewardCardInfo = rewardCardInfoInstantiator->Instantiate<RewardCardInfo>();
}

bool PiggyBankOpenView::EligibleToSkipAnimations() {
    return SettingsStore::GetBool(Model::Settings::ALLOW_SKIP_GIFTBOX_REWARDS) &&
           Quizora::User->Level >= SettingsStore::GetInt(Model::Settings::MIN_SKIP_ANIMATION_LEVEL);
}

void PiggyBankOpenView::ShowBoxOpening(Data const& opening) {
    Initialize();
    data = opening;
    keptBack = TopBar::KeepBack(data.GrantedRewards);
    Owner().SetActive(true);
    isActive = true;
    ResetBox();
    PlayBoxAnimation();
}

void PiggyBankOpenView::ResetBox() {
    rewardCardInfo->Owner().SetActive(false);
    piggyBankContainer->DestroyObject();
    piggyBankDisplay = piggyBankContainer->Instantiate<PiggyBankDisplay>();
    piggyBankDisplay->Initialize(data.CurrentViewState);
}

void PiggyBankOpenView::PlayBoxAnimation() {
    SkippableActionQueue queue(*this);
    queue.EnqueueImmediateConsuming([this] { ClearClickAnywhereActions(); });
    queue.EnqueueDelay(*this, 0.8f);
    queue.EnqueueImmediateConsuming([this] { piggyBankDisplay->PlayReadyAnimation(); });
    QueueTapToGoOn(queue, "piggybank.tap_to_open");
    QueueTapToSkip(queue);
    queue.Enqueue([this](Callback resume) { piggyBankDisplay->PlayBreakAnimation(resume); },
                  [this] { piggyBankDisplay->PlayBreakAnimation(); });
    bool first = true;
    for (auto const& reward : data.GrantedRewards.GrantedItems.BaseItemAmounts.AsItemAmountsList()) {
        if (!std::exchange(first, false)) QueueTapToSkip(queue);
        QueueCard(queue, reward);
    }
    queue.EnqueueImmediateConsuming([this] { backgroundAnimator->SetTrigger("Outro"); });
    queue.EnqueueDelay(*this, 0.6f);
    queue.EnqueueImmediateConsuming([this] { CloseView(); });
    queue.Start();
}

void PiggyBankOpenView::QueueCard(SkippableActionQueue& queue, Model::ItemAmount const& reward) {
    using AnimationType = RewardCardInfo::AnimationType;
    auto const play = [this, reward](AnimationType type, Callback onShown) {
        piggyBankDisplay->PlayCardReleaseAnimation();
        SoundManager::PlaySound("Whoosh");
        std::string const& item = reward.ItemReference;
        rewardCardInfo->PlayCardAnimation(*Quizora::User, item, reward.Amount,
                                          data.GrantedRewards.GrantedItems.GetTotalAmountOfItemDueToBonus(item),
                                          data.GrantedRewards.GetLeftToAnimate(item), type, std::move(onShown));
    };
    queue.EnqueueImmediateConsuming([this] { rewardCardInfo->Owner().SetActive(true); });
    queue.Enqueue([play](Callback resume) { play(AnimationType::Full, std::move(resume)); },
                  [play] { play(AnimationType::SkipAll, {}); });
    queue.EnqueueImmediateConsuming([this, item = reward.ItemReference] {
        data.GrantedRewards.RecordAnimated(item, data.GrantedRewards.GrantedItems.GetTotalAmount(item));
        ClearClickAnywhereActions();
    });
    queue.EnqueueSkipCheckpoint();
    queue.EnqueueDelay(*this, 0.05f);
    QueueTapToGoOn(queue, "tap_to_continue");
}

void PiggyBankOpenView::CloseView() {
    Owner().SetActive(false);
    isActive = false;
    keptBack.reset();
    TopBar::UpdateValues();
    SafeInvoke(std::exchange(data.OnClose, {}));
}

// Taps.

void PiggyBankOpenView::OnBackKey() { clickAnywhereButton->InvokeActionIfTappable(); }

void PiggyBankOpenView::QueueTapToSkip(SkippableActionQueue& queue) {
    if (!EligibleToSkipAnimations()) return;
    // A step must not own its queue, so it reaches it through the view.
    running = queue;
    queue.EnqueueImmediateConsuming([this] {
        SetOneTimeClickAnywhereAction([this] { SkippableActionQueue(running).SkipToNextCheckpoint(); }, "tap_to_skip");
    });
}

void PiggyBankOpenView::QueueTapToGoOn(SkippableActionQueue& queue, std::string_view hintKey) {
    queue.Enqueue([this, hintKey](Callback resume) { SetOneTimeClickAnywhereAction(std::move(resume), hintKey); });
}

void PiggyBankOpenView::SetOneTimeClickAnywhereAction(Callback action, std::string_view hintKey) {
    tapHint->SetText(TranslationStore::GetText(hintKey));
    clickAnywhereButton->SetActive(true);
    clickAnywhereButton->SetAction([this, onTap = std::move(action)] {
        Callback const once = onTap;
        ClearClickAnywhereActions();
        once();
    });
}

void PiggyBankOpenView::ClearClickAnywhereActions() {
    clickAnywhereButton->RemoveActions();
    clickAnywhereButton->SetActive(false);
}
