/*
 * Gives the button on its own object an action that raises the confirmation modal event with the
 * title and description from the template.
 */
#include "ui/buttons/HelpButton.h"

#include "ui/ScreenKit.h"
#include "ui/buttons/JButton.h"
#include "ui/dialogs/ConfirmationModalData.h"

template <> struct Describe<HelpButton> {
    static constexpr std::string_view name = "HelpButton";
    static constexpr FieldList fields{Member<&HelpButton::modalTitle>, Member<&HelpButton::modalDescription>};
};
template struct Registered<HelpButton>;

void HelpButton::Awake() {
    // SetAction replaces what the button did before, so an action set earlier than this is lost.
    Owner().GetOrAdd<JButton>().SetAction(
        EventManager::Action(EventKeys::ShowConfirmationModal, {.Title = modalTitle, .Description = modalDescription}));
}
