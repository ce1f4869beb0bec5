// A button together with its badge.
#pragma once
#include "ui/buttons/JButton.h"
#include "ui/buttons/NotificationBadge.h"

// Holds references to a button and its badge, so that a screen can reach both through one
// component. It adds no behaviour to either.
class NotificationBadgeButton : public Component {
public:
    JButton* Button() const { return button.Get(); }
    NotificationBadge* Badge() const { return notificationBadge.Get(); }
    void SetNotificationBadgeBackgroundActive(bool on);

private:
    friend struct Describe<NotificationBadgeButton>;

    Ref<JButton> button;
    Ref<NotificationBadge> notificationBadge;
    // Optional in the template, so it is checked before each use.
    Ref<SceneObject> notificationBackground;
};
