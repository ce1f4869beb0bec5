/*
 * Leads an offer through its stages: Offering until the ad was watched, Claimable until the player
 * takes the reward, Claiming while it is shown, then Closed. The embedded button controller plays
 * the ad and calls OnAdWatched, where the offerer grants the reward. AnimateClaim then triggers
 * the rewards view, whose callbacks bring the dialog to CloseAction. `stage` decides what the back
 * key does and keeps a late callback from closing twice.
 */
#include "shop/ads/screens/RewardedAdPromptModal.h"

#include "core/time/QzoSystemTime.h"
#include "rewards/RewardPayloads.h"
#include "rewards/screens/items/ItemAmountDisplay.h"
#include "rewards/screens/topbar/TopBar.h"
#include "shop/ads/InterstitialAdOnRewardedAdDeclines.h"
#include "shop/ads/screens/RewardedAdButtonController.h"
#include "ui/ScreenKit.h"
#include "ui/tween/TweenAnimator.h"

template <> struct Describe<RewardedAdPromptModal> {
    using Base = GenericModal;
    static constexpr std::string_view name = "RewardedAdPromptModal";
    static constexpr FieldList fields{
        Member<&RewardedAdPromptModal::tweenAnimator>,
        Member<&RewardedAdPromptModal::rewardDisplay>,
        Member<&RewardedAdPromptModal::rewardedAdButtonController>,
        Member<&RewardedAdPromptModal::claimButton>,
        Member<&RewardedAdPromptModal::closeButton>,
        Member<&RewardedAdPromptModal::title>,
        Member<&RewardedAdPromptModal::description>,
    };
};
template struct Registered<RewardedAdPromptModal>;

static constexpr char const* hideClaimButton = "hide_claim_button";

void RewardedAdPromptModal::Initialize(Data const& offer) {
    data = offer;
    stage = Stage::Offering;
    title->SetText(data.Title);
    description->SetText(data.Description);
    rewardDisplay->Initialize(Model::ItemAmountWithData(data.ItemToRewardReference, data.ItemToRewardQuantity),
                              {.TextFormatter = data.TextFormatter});

    // From here on, what an earlier claim may have left behind is undone: a hidden close button, a
    // running animation and a disabled claim button.
    SetCloseAndBackButtonAction([this] { OnCloseRequest(); });
    closeButton->SetActive(true);
    tweenAnimator->CancelNamedAnimation(hideClaimButton);
    claimButton->SetAction([this] { AnimateClaim(); });
    claimButton->SetInteractable(true);
    claimButton->SetActive(false);
    rewardedAdButtonController->Initialize(data.AdPlacementReference, "pop-up", [this] { OnAdWatched(); });
}

// The reward is his from now on; only its show waits for the tap.
void RewardedAdPromptModal::OnAdWatched() {
    stage = Stage::Claimable;
    // The offerer grants first. The GrantedRewards built below repeats the offer's item and
    // quantity for the top bar and the rewards view, and is held until CloseAction.
    SafeInvoke(data.OnAdView, data.AdPlacementReference);
    GrantedRewards granted(Model::ItemAmount{data.ItemToRewardReference, data.ItemToRewardQuantity});
    reward = TopBar::KeepBack(granted);
    closeButton->SetActive(false);
    claimButton->SetActive(true);
    // The button controller updates its button right after this callback returns; without the
    // forced hiding it would appear again beside the claim button.
    rewardedAdButtonController->ToggleForceHidden(true);
    InterstitialAdOnRewardedAdDeclines::OnRewardedAdAccepted();
    title->SetText(TranslationStore::GetText("rewarded_interstitial_ad.claim_title"));
    description->SetText(TranslationStore::GetText("rewarded_interstitial_ad.claim_description"));
}

// The back key never costs the player the show of what he has earned.
void RewardedAdPromptModal::OnCloseRequest() {
    // A request to close is ignored while an ad is running, and also once the claim has begun.
    if (stage == Stage::Offering && !rewardedAdButtonController->IsShowingAd) CloseAction(true);
    if (stage == Stage::Claimable) AnimateClaim();
}

void RewardedAdPromptModal::AnimateClaim() {
    // Set before the event is triggered, so that the back key cannot start a second claim and
    // AfterAnimateClaim finds the stage it expects.
    stage = Stage::Claiming;
    claimButton->SetInteractable(false);
    tweenAnimator->PlayAnimationByName(hideClaimButton, WhileAlive(*this, [this] { claimButton->SetActive(false); }));

    // If more animations follow, the dialog makes way before them. The stage is Closed then, and
    // AfterAnimateClaim returns at its first check.
    auto const beforeShowPostAnimations = [this](bool anyWillPlay) {
        if (anyWillPlay) CloseAction(false);
    };
    EventManager::Trigger(
        EventKeys::ShowObtainRewardsView,
        {.GrantedRewards = *reward,
         .OnClose = WhileAlive(*this, [this, start = QzoSystemTime::Now()] { AfterAnimateClaim(start); }),
         .OnBeforePostAnimations = WhileAlive(*this, beforeShowPostAnimations),
         .CurrencyLayoutRect = rewardDisplay->ItemLayoutRect().Owner()});
}

void RewardedAdPromptModal::AfterAnimateClaim(DateTime claimAnimationStartTime) {
    if (stage != Stage::Claiming) return;
    // A show of 2 seconds is followed by the short delay before closing; one of 4 seconds, or a
    // dialog no longer active, closes at once. Exactly 3 seconds still gets the delay.
    if (!ActiveAndEnabled() || QzoSystemTime::Now() - claimAnimationStartTime > MAX_ANIMATION_TIME_FOR_CLOSE_DELAY)
        return CloseAction(false);
    AfterAWhile(CLOSE_DELAY_AFTER_CLAIM, [this] { CloseAction(false); });
}

void RewardedAdPromptModal::CloseAction(bool isOnRewardedAdDecline) {
    stage = Stage::Closed;
    reward = nullptr;
    // The callback is copied out of `data`, so what runs after the dismissal does not reach back
    // into the dialog. After a decline it is handed to the interstitial's side instead of being
    // called here.
    Callback const onClose = [callback = data.OnClose] { SafeInvoke(callback); };
    Dismiss(
        [=] { isOnRewardedAdDecline ? InterstitialAdOnRewardedAdDeclines::OnRewardedAdDeclined(onClose) : onClose(); });
}
