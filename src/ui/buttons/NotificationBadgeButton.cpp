#include "ui/buttons/NotificationBadgeButton.h"

#include "ui/ScreenKit.h"

template <> struct Describe<NotificationBadgeButton> {
    using Self = NotificationBadgeButton;
    static constexpr std::string_view name = "NotificationBadgeButton";
    static constexpr FieldList fields{Field{"button", &Self::button},
                                      Field{"notificationBadge", &Self::notificationBadge},
                                      Field{"notificationBackground", &Self::notificationBackground, Optional}};
};
template struct Registered<NotificationBadgeButton>;

void NotificationBadgeButton::SetNotificationBadgeBackgroundActive(bool on) {
    if (notificationBackground) notificationBackground->SetActive(on);
}
