/*
 * Registers the pair of button and badge and switches the badge's background on or off. The
 * background is the one optional field, so without it the switch does nothing, while the other two
 * are expected from the template.
 */
#include "ui/buttons/NotificationBadgeButton.h"

#include "ui/ScreenKit.h"

template <> struct Describe<NotificationBadgeButton> {
    using Self = NotificationBadgeButton;
    static constexpr std::string_view name = "NotificationBadgeButton";
    static constexpr FieldList fields{Member<&Self::button>, Member<&Self::notificationBadge>,
                                      Member<&Self::notificationBackground, Optional>};
};
template struct Registered<NotificationBadgeButton>;

void NotificationBadgeButton::SetNotificationBadgeBackgroundActive(bool on) {
    if (notificationBackground) notificationBackground->SetActive(on);
}
