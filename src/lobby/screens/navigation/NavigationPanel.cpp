/*
 * Plays a panel's way in and out if it has a TweenAnimator, and passes news of its badge, with the
 * panel's index, to the callback given at setup.
 */
#include "lobby/screens/navigation/NavigationPanel.h"

#include "engine/objects/SceneObject.h"
#include "ui/tween/TweenAnimator.h"

void NavigationPanel::InitializePanel(std::function<void(int)> notificationUpdate) {
    onNotificationUpdate = std::move(notificationUpdate);
}

void NavigationPanel::UpdateNotifications() { SafeInvoke(onNotificationUpdate, PanelIndex); }

void NavigationPanel::OnShow(bool playAnimation) {
    auto* const transitioner = Owner().Get<TweenAnimator>();
    // No entrance is played while a parent is inactive.
    if (transitioner && playAnimation && Owner().ActiveInHierarchy()) transitioner->PlayEnterAnimation();
}

// onComplete has to run on both paths, as the controller shows the next panel from it.
void NavigationPanel::OnHide(bool playAnimation, Callback onComplete) {
    auto* const transitioner = Owner().Get<TweenAnimator>();
    if (transitioner && playAnimation)
        transitioner->PlayExitAnimation(std::move(onComplete));
    else
        SafeInvoke(onComplete);
}
