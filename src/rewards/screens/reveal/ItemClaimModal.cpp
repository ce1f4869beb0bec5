/*
 * Shows one granted reward in a dialog and, on a tap or on closing, hands the whole grant to the
 * reveal. Initialize either fills the dialog or puts the request into following. AnimateClaim
 * starts the reveal with two callbacks, which dismiss the dialog before any follow-up animations
 * or decide its fate after the claim. GoOn then runs the caller's callback and triggers the
 * waiting requests again; onShow and claimed carry the state between these steps.
 */
#include "rewards/screens/reveal/ItemClaimModal.h"

#include "match/screens/GameSceneTopBarConfigurer.h"
#include "rewards/screens/items/ItemAmountDisplay.h"
#include "rewards/screens/reveal/RewardAnimationSequencer.h"
#include "ui/ScreenKit.h"
#include "ui/format/TextFormatter.h"
#include "ui/tween/TweenAnimator.h"
#include "ui/tween/TweenHelper.h"

template <> struct Describe<ItemClaimModal> {
    using Base = GenericModal;
    static constexpr std::string_view name = "ItemClaimModal";
    static constexpr FieldList fields{
        Member<&ItemClaimModal::tweenAnimator>,     Member<&ItemClaimModal::rewardDisplay>,
        Member<&ItemClaimModal::claimButton>,       Member<&ItemClaimModal::title>,
        Member<&ItemClaimModal::rewardDescription>, Member<&ItemClaimModal::claimButtonText>,
        Member<&ItemClaimModal::confettiObject>,
    };
};
template struct Registered<ItemClaimModal>;

static constexpr char const* HIDE_CLAIM_BUTTON = "hide_claim_button";

void ItemClaimModal::Initialize(Data const& newData) {
    // Both conditions are needed: onShow falls before the dialog has finished hiding, and a dialog
    // that became inactive without a claim must not make new requests wait.
    if (onShow && DisplayState() != ModalDisplayState::Inactive) return following.push_back(newData);
    data = newData;
    onShow = true;
    claimed = false;
    title->SetText(
        TextFormatter::ReplaceIfEmpty(data.Title, TranslationStore::GetText("battle_pass.reward_claim.title")));
    rewardDescription->SetText(
        TextFormatter::ReplaceIfEmpty(data.Description, TranslationStore::GetText("item_claim_modal.you_earned")));
    claimButtonText->SetText(TextFormatter::ReplaceIfEmpty(data.ButtonLabel, TranslationStore::GetText("claim")));
    confettiObject->SetActive(data.ShowConfetti);
    // Item reads data, so data has to be assigned before this.
    rewardDisplay->Initialize(Item(), {.HideAmountTextForTypes = {}, .TextFormatter = data.TextFormatter});

    // A dialog that is already open has no opening transition to announce the new reward, so the
    // reward pops instead.
    if (DisplayState() == ModalDisplayState::Shown) TweenHelper::PopForAttention(rewardDisplay->Owner(), 1.15f, 0.3f);
    ShowClaimButton();
    claimButton->SetAction([this] { AnimateClaim(); });
    SetCloseAndBackButtonAction([this] { AnimateClaim(); });
}

// Empty when the grant holds no items; callers have to test for that.
std::optional<Model::ItemAmount> ItemClaimModal::Item() const {
    auto const amounts = data.GrantedRewards.GrantedItems.Total().AsItemAmountsList();
    return amounts.empty() ? std::nullopt : std::optional(amounts.front());
}

void ItemClaimModal::OnShowComplete() {
    if (auto const item = Item(); item && GameSceneTopBarConfigurer::Applicable())
        GameSceneTopBarConfigurer::OverrideTopBarConfigurationToShowCurrency(item->ItemReference);
    // It also comes back when a gift box of its reward has been opened.
    if (!claimed) ShowClaimButton();
}

void ItemClaimModal::ShowClaimButton() {
    // The end of the hiding animation deactivates the button, so it is cancelled before the button
    // is shown again.
    tweenAnimator->CancelNamedAnimation(HIDE_CLAIM_BUTTON);
    claimButton->SetInteractable(true);
    claimButton->SetActive(true);
}

void ItemClaimModal::ReturnTopBarToPreviousState() {
    if (GameSceneTopBarConfigurer::Applicable()) GameSceneTopBarConfigurer::ReturnToConfigurationForLastViewState();
}

void ItemClaimModal::AnimateClaim() {
    // The claim button, the close button and the back key all lead here, and only the first of
    // them claims. Initialize makes the next claim possible.
    if (std::exchange(claimed, true)) return;
    claimButton->SetInteractable(false);
    tweenAnimator->PlayAnimationByName(HIDE_CLAIM_BUTTON, WhileAlive(*this, [this] { claimButton->SetActive(false); }));

    // What follows the reveal plays without the dialog.
    auto const dismissedEarly = std::make_shared<bool>(false);
    auto const beforePostAnimations = [this, dismissedEarly](bool anyWillPlay) {
        *dismissedEarly = anyWillPlay;
        // If nothing will play, the dialog stays up until afterClaim. Otherwise it goes now
        // without the caller's callback, which afterClaim still runs through GoOn.
        if (!anyWillPlay) return;
        onShow = false;
        Dismiss();
    };
    // AnotherFollows and OnComplete are copied now, because a new Initialize may replace data
    // before this runs.
    auto const afterClaim = [this, dismissedEarly, stays = data.AnotherFollows, onComplete = data.OnComplete] {
        if (*dismissedEarly) return GoOn(onComplete);
        // Cleared before GoOn, so that a request triggered there can fill the dialog instead of
        // being queued again.
        onShow = false;
        if (stays || !following.empty())
            GoOn(onComplete);
        else
            Dismiss(onComplete);
    };
    RewardAnimationSequencer::ShowObtainRewardsView({.GrantedRewards = data.GrantedRewards,
                                                     .OnClose = WhileAlive(*this, afterClaim),
                                                     .OnBeforePostAnimations = WhileAlive(*this, beforePostAnimations),
                                                     .CurrencyLayoutRect = rewardDisplay->ItemLayoutRect().Owner(),
                                                     .SuppressPostRewardAnims = data.SuppressPostRewardAnims,
                                                     .SuppressPostGiftBoxTriggers = data.SuppressPostGiftBoxTriggers});
}

void ItemClaimModal::GoOn(Callback const& onComplete) {
    // Emptied first, because a triggered request may come back to Initialize and be queued anew.
    // With two waiting, the first can take the dialog and the second then lands in following,
    // which must not be the list being walked.
    auto const waiting = std::exchange(following, {});
    SafeInvoke(onComplete);
    for (Data const& next : waiting) EventManager::Trigger(EventKeys::ShowItemClaimModal, next);
}
