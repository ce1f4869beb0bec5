/*
 * Answers taps on a button that is not ready or on cooldown with a text on one shared tooltip, and
 * hides it when the view is told a state.
 */
#include "shop/ads/screens/RewardedAdButtonTooltipController.h"

#include "shop/ads/screens/RewardedAdButtonView.h"
#include "ui/ScreenKit.h"
#include "ui/tooltips/Tooltip.h"

template <> struct Describe<RewardedAdButtonTooltipController> {
    using Self = RewardedAdButtonTooltipController;
    static constexpr std::string_view name = "RewardedAdButtonTooltipController";
    static constexpr FieldList fields{Member<&Self::adButton>, Member<&Self::tooltip>};
};
template struct Registered<RewardedAdButtonTooltipController>;

void RewardedAdButtonTooltipController::Initialize() {
    if (std::exchange(listening, true)) return;
    adButton->NotReadyButtonHitEvent.Add(*this, [this] { ShowTooltipAdNotReady(); });
    adButton->OnCooldownButtonHitEvent.Add(*this, [this] { ShowTooltipCooldown(); });
    // The view raises this even if its state stays the same, so the button controller's regular
    // poll also ends an open tooltip.
    adButton->DisplayCommandEvent.Add(*this, [this] { InterruptTooltip(); });
}

void RewardedAdButtonTooltipController::InterruptTooltip() { tooltip->Hide(); }

void RewardedAdButtonTooltipController::Show(std::string_view textKey) {
    tooltip->SetText(TranslationStore::GetText(textKey));
    tooltip->SetWorldXPositionToFollow(adButton->Transform().Position().x);
    tooltip->Show();
}
