/*
 * Turns a cell's state into what is on screen. ShowSelected is the one place that switches what
 * differs between the selected and the unselected look, and both Select and Deselect go through
 * it. The badge has its own methods, which do not depend on the selection.
 */
#include "lobby/screens/navigation/NavigationBarCell.h"

#include "engine/layout/LayoutElement.h"
#include "ui/ScreenKit.h"
#include "ui/buttons/JButton.h"
#include "ui/format/TextFormatter.h"

template <> struct Describe<NavigationBarCell> {
    using Cell = NavigationBarCell;
    static constexpr std::string_view name = "NavigationBarCell";
    static constexpr FieldList fields{
        Member<&Cell::button>,
        Member<&Cell::background, Optional>,
        Member<&Cell::unselectedBgSprite>,
        Member<&Cell::selectedBgSprite>,
        Member<&Cell::unselectedIcon>,
        Member<&Cell::selectedIcon>,
        Member<&Cell::text>,
        Member<&Cell::toggleName>,
        Member<&Cell::hideOnSelect>,
        Member<&Cell::showOnSelect>,
        Member<&Cell::cellAnimator, Optional>,
        Member<&Cell::layoutEntry, Optional>,
        Member<&Cell::notification>,
        Member<&Cell::notificationText>,
    };
};
template struct Registered<NavigationBarCell>;

void NavigationBarCell::Initialize(std::string const& label, std::shared_ptr<Sprite const> const& unselected,
                                   std::shared_ptr<Sprite const> const& selected, bool visible, Callback onClick) {
    unselectedIcon->SetSprite(unselected);
    selectedIcon->SetSprite(selected);
    text->SetText(label);
    button->SetAction(std::move(onClick));
    Owner().SetActive(visible);
    // Starts from the unselected look, whatever the template was saved with. The bar selects a
    // cell later.
    Deselect();
}

void NavigationBarCell::Select() {
    ShowSelected(true);
    // Only selecting sets a trigger. Deselect changes the look alone.
    if (cellAnimator) cellAnimator->SetTrigger("Select");
}

void NavigationBarCell::ShowSelected(bool selected) {
    // A part that is in both lists ends up as showOnSelect wants it, since that loop runs last.
    for (auto const& part : hideOnSelect) part->SetActive(!selected);
    for (auto const& part : showOnSelect) part->SetActive(selected);
    if (background) background->SetSprite(selected ? selectedBgSprite : unselectedBgSprite);
    if (toggleName) text->Owner().SetActive(selected);
    // The selected cell asks for 35 percent more flexible width than an unselected one.
    if (layoutEntry) layoutEntry->SetFlexibleWidth(selected ? 1.35f : 1);
}

void NavigationBarCell::SetNotification(NotificationStatus const& status) {
    if (!status.HasNotification) return HideNotification();
    // A status without a usable number still gets a badge: Number 0 gives "!", 7 is passed on as a
    // number, and 120 is capped at 99.
    SetNotification(status.Number < 1 ? DEFAULT_NOTIFICATION_STRING
                                      : TextFormatter::CappedNumber(status.Number, MAX_NOTIFICATIONS));
}

void NavigationBarCell::SetNotification(std::string const& badgeText) {
    notification->SetActive(true);
    notificationText->SetText(badgeText);
}

void NavigationBarCell::HideNotification() { notification->SetActive(false); }
