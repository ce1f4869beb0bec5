/*
 * Keeps one overlay in step with a list of popups: it is active while at least one of them is. No
 * open state is stored; it is read from the popups each time.
 */
#include "lobby/stages/screens/StagePopups.h"

#include "ui/ScreenKit.h"
#include "ui/buttons/JButton.h"

template <> struct Describe<StagePopups> {
    static constexpr std::string_view name = "StagePopups";
    static constexpr FieldList fields{Member<&StagePopups::popups>, Member<&StagePopups::popupOverlay>};
};
template struct Registered<StagePopups>;

void StagePopups::Awake() {
    popupOverlay->SetAction([this] { DisableAllPopups(); });
}

void StagePopups::Toggle(SceneObject& popup) {
    popup.SetActive(!popup.ActiveSelf());
    UpdateOverlay();
}

void StagePopups::UpdateOverlay() { popupOverlay->SetActive(AnyIsOpen()); }

bool StagePopups::DisableAllPopups() {
    // Read before the loop closes them. StageView returns it to tell whether the back button was
    // used up.
    bool const wasOpen = AnyIsOpen();
    for (auto const& popup : popups) popup->SetActive(false);
    UpdateOverlay();
    return wasOpen;
}

bool StagePopups::AnyIsOpen() const {
    return std::ranges::any_of(popups, [](auto const& popup) { return popup->ActiveSelf(); });
}
