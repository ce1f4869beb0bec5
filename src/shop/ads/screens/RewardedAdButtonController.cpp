/*
 * Translates a placement's rules into one of the view's states and plays the ad when the ready
 * button is tapped. UpdateAdButton makes that choice; it runs on initialization, on changes of
 * server time, after purchases and from a poll. A tap goes through WatchAd to the rewarded facade,
 * and its answer comes back by OnRewardedAdViewed to OnRewardedAdFlowComplete, which ends the
 * flow.
 */
#include "shop/ads/screens/RewardedAdButtonController.h"

#include "core/flow/keys/DialogKeys.h"
#include "core/flow/keys/UtilitiesEventKeys.h"
#include "core/time/QzoSystemTime.h"
#include "services/ads/records/AdPlacement.h"
#include "shop/ads/QzoAdsService.h"
#include "shop/ads/screens/RewardedAdButtonTooltipController.h"
#include "shop/ads/screens/RewardedAdButtonView.h"
#include "shop/store/StorePurchaseData.h"
#include "ui/ScreenKit.h"
#include "ui/dialogs/ConfirmationModalData.h"

template <> struct Describe<RewardedAdButtonController> {
    static constexpr std::string_view name = "RewardedAdButtonController";
    static constexpr FieldList fields{Member<&RewardedAdButtonController::adButton>};
};
template struct Registered<RewardedAdButtonController>;

void RewardedAdButtonController::Initialize(std::string const& placementReference, std::string newLocation,
                                            Callback newOnAdViewed) {
    placement = AdPlacementStore::Get(placementReference);
    location = std::move(newLocation);
    onAdViewed = std::move(newOnAdViewed);
    forceHidden = IsShowingAd = false;
    // Initialize may be called again for another placement. The view's handlers must be added just
    // once, or one tap would be handled twice.
    if (!std::exchange(listening, true)) ListenToView();
    Listen(UtilitiesEventKeys::ServerTimeStateChange, [this](auto const&...) { UpdateAdButton(); });
    Listen(EventKeys::StorePurchaseSuccess, [this](auto const&) { ToggleForceHidden(true); });
    UpdateAdButton();
}

void RewardedAdButtonController::ListenToView() {
    adButton->ReadyButtonHitEvent.Add(*this, [this] { WatchAd(); });
    for (Event<>* hit :
         {&adButton->ReadyButtonHitEvent, &adButton->LockedButtonHitEvent, &adButton->NotReadyButtonHitEvent,
          &adButton->OnCooldownButtonHitEvent, &adButton->WatchingButtonHitEvent})
        hit->Add(*this, [this] { ButtonHitEvent.Raise(); });
    if (auto* const tooltips = Owner().Get<RewardedAdButtonTooltipController>()) tooltips->Initialize();
}

void RewardedAdButtonController::ToggleForceHidden(bool active) {
    forceHidden = active;
    UpdateAdButton();
}

void RewardedAdButtonController::SetInteractable(bool interactable) { adButton->SetInteractable(interactable); }

// The first case that applies wins. An ad being watched therefore shows as such, even if the
// placement has meanwhile reached its limit. The eligibility check has to precede
// HasReachedMaxAds, since it also catches a missing placement.
void RewardedAdButtonController::UpdateAdButton() {
    if (forceHidden) return adButton->Owner().SetActive(false);
    if (IsShowingAd) return adButton->DisplayWatchingAd();
    if (!EligibleForAdAsideFromAdLimit()) return adButton->DisplayLocked();
    if (placement->HasReachedMaxAds()) return adButton->DisplayOnCooldown();
    if (QzoAdsService::Instance().RewardedAd().CanShowForPlacement(placement)) return adButton->DisplayReady();
    adButton->DisplayNotReady();
}

// With MaxAdsPerPeriod at 3 and no server time this is false; at 0 the time does not matter and
// the other rules decide.
bool RewardedAdButtonController::EligibleForAdAsideFromAdLimit() const {
    // A period could be cheated with the device's clock.
    return placement && (QzoSystemTime::HasServerTime() || placement->MaxAdsPerPeriod == 0) && placement->Enabled &&
           !placement->IsRestrictedBySpending() && !placement->IsBelowMinUnlockLevel();
}

// Nothing here is told when an ad becomes ready or a limit runs out, so the button may lag about
// two seconds behind. The loop has no end of its own; OnDisable stops it.
Routine RewardedAdButtonController::Poll() {
    for (;;) {
        co_await Seconds(2);
        UpdateAdButton();
    }
}

void RewardedAdButtonController::WatchAd() {
    // A tap during a running flow is dropped. The flag stays set until OnRewardedAdFlowComplete.
    if (std::exchange(IsShowingAd, true)) return;
    EventManager::Trigger(EventKeys::ShowFullscreenOverlay);
    // The button may be gone when the answer comes, hence the Ref. The overlay is taken away in
    // either case.
    QzoAdsService::Instance().RewardedAd().ShowForPlacement(placement, {location}, [self = Ref(this)](bool watched) {
        EventManager::Trigger(EventKeys::HideFullscreenOverlay);
        if (self) self->OnRewardedAdViewed(watched);
    });
}

void RewardedAdButtonController::OnRewardedAdViewed(bool watched) {
    if (watched) return OnRewardedAdFlowComplete(true);
    // After a failure the flow stays open until the dialog is answered, and both answers end it
    // the same way.
    Callback const complete = WhileAlive(*this, [this] { OnRewardedAdFlowComplete(false); });
    EventManager::Trigger(EventKeys::ShowConfirmationModal,
                          {.Title = TranslationStore::GetText("sorry"),
                           .Description = TranslationStore::GetText("rewarded_ad_error"),
                           .OnCancel = complete,
                           .OnOk = complete});
}

void RewardedAdButtonController::OnRewardedAdFlowComplete(bool watched) {
    // The feature is called while IsShowingAd is still true, so an update it causes does not offer
    // the next ad yet.
    if (watched) SafeInvoke(onAdViewed);
    IsShowingAd = false;
    // The feature may have done away with the button.
    if (!Destroyed()) UpdateAdButton();
}
