/*
 * Gives each state of the ad button its look and then calls the base class, which redirects the
 * tap and raises DisplayCommandEvent. Listeners to that event thus find the new look in place.
 */
#include "shop/ads/screens/StandardRewardedAdButtonView.h"

#include "ui/ScreenKit.h"

template <> struct Describe<StandardRewardedAdButtonView> {
    using Base = RewardedAdButtonView;
    using Self = StandardRewardedAdButtonView;
    static constexpr std::string_view name = "StandardRewardedAdButtonView";
    static constexpr FieldList fields{Member<&Self::tintGroup>, Member<&Self::readyButtonImage>,
                                      Member<&Self::readySprite>, Member<&Self::alternateSprite>};
};
template struct Registered<StandardRewardedAdButtonView>;

void StandardRewardedAdButtonView::DisplayLocked() {
    // A locked button disappears altogether; the other states bring it back through Show.
    Owner().SetActive(false);
    RewardedAdButtonView::DisplayLocked();
}

void StandardRewardedAdButtonView::DisplayOnCooldown() {
    Show(false);
    RewardedAdButtonView::DisplayOnCooldown();
}

void StandardRewardedAdButtonView::DisplayNotReady() {
    Show(false);
    RewardedAdButtonView::DisplayNotReady();
}

void StandardRewardedAdButtonView::DisplayReady() {
    Show(true);
    RewardedAdButtonView::DisplayReady();
}

// Keeps the ready look while the ad runs; only the event behind a tap changes.
void StandardRewardedAdButtonView::DisplayWatchingAd() {
    Show(true);
    RewardedAdButtonView::DisplayWatchingAd();
}

void StandardRewardedAdButtonView::Show(bool ready) {
    Owner().SetActive(true);
    // Dimming does not disable the button, so a tap can still be answered with a tooltip.
    tintGroup->SetAlpha(ready ? 1 : 0.6f);
    readyButtonImage->SetSprite(ready ? readySprite : alternateSprite);
}
