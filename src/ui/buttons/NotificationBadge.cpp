/*
 * Shows or hides its own object and fills the text with a capped count or an exclamation mark.
 * Both setters write the same text, so the last call decides what the badge says.
 */
#include "ui/buttons/NotificationBadge.h"

#include "ui/ScreenKit.h"
#include "ui/format/TextFormatter.h"

template <> struct Describe<NotificationBadge> {
    static constexpr std::string_view name = "NotificationBadge";
    static constexpr FieldList fields{Member<&NotificationBadge::notificationText>};
};
template struct Registered<NotificationBadge>;

void NotificationBadge::SetCount(int count, int max) {
    Owner().SetActive(count >= 1);
    // A hidden badge keeps its old text; a count of 0 or less only switches the object off.
    if (count >= 1) notificationText->SetText(TextFormatter::CappedNumber(count, max));
}

void NotificationBadge::SetExclamation(bool active) {
    Owner().SetActive(active);
    if (active) notificationText->SetText("!");
}
