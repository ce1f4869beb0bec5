/*
 * Sets the button's action once; later states only redirect its event.
 */
#include "shop/ads/screens/RewardedAdButtonView.h"

void RewardedAdButtonView::Display(Event<>& onHit) {
    if (!std::exchange(hit, &onHit)) button->SetAction([this] { hit->Raise(); });
    DisplayCommandEvent.Raise();
}
