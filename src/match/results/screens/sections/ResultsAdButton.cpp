/*
 * Sets up a rewarded ad button for a placement and labels it with that placement's multiplier;
 * Withdraw hides it.
 */
#include "match/results/screens/sections/ResultsAdButton.h"

#include "match/results/ResultsAdBonus.h"
#include "shop/ads/screens/RewardedAdButtonController.h"
#include "ui/ScreenKit.h"
#include "ui/format/TextFormatter.h"

template <> struct Describe<ResultsAdButton> {
    static constexpr std::string_view name = "ResultsAdButton";
    static constexpr FieldList fields{
        Member<&ResultsAdButton::controller>,
        Member<&ResultsAdButton::description>,
    };
};
template struct Registered<ResultsAdButton>;

void ResultsAdButton::Offer(std::string const& placement, OnAdViewed onAdViewed) {
    // The lambda copies the placement and the callback, as both may be gone when the ad ends. The
    // placement goes back to the caller, so one handler can serve several buttons.
    controller->Initialize(placement, "results", [=] { onAdViewed(placement); });
    description->SetText("×" + TextFormatter::Decimal(ResultsAdBonus::Multiplier(placement)));
}

void ResultsAdButton::Withdraw() { controller->ToggleForceHidden(true); }
