/*
 * Builds one button for each reason and keeps at most one pressed. A tap comes back as a
 * reference, which the map turns into the button to press, and then the callback runs.
 */
#include "match/screens/dialogs/ReportReasonButtonController.h"

#include "ui/ScreenKit.h"

template <> struct Describe<ReportReasonButtonController> {
    static constexpr std::string_view name = "ReportReasonButtonController";
    static constexpr FieldList fields{Field{"buttons", &ReportReasonButtonController::reportReasonButtonInstantiator}};
};
template struct Registered<ReportReasonButtonController>;

void ReportReasonButtonController::Initialize(std::vector<ReportReasonButton::Reason> const& reasons,
                                              Callback onChosen) {
    enableContinueButton = std::move(onChosen);
    // The map and the selection point to these buttons, so all three are cleared together.
    reportReasonButtonInstantiator->DestroyAllObjects();
    reportReasonButtons.clear();
    selected = nullptr;
    for (auto const& reason : reasons) {
        auto* const button = reportReasonButtonInstantiator->InstantiateOneOfMany<ReportReasonButton>();
        button->Initialize(reason, [this](std::string const& reference) { UpdateButtons(reference); });
        // References must differ, since a repeated one would leave only its last button in the
        // map.
        reportReasonButtons[reason->Reference] = button;
    }
}

void ReportReasonButtonController::UpdateButtons(std::string const& reference) {
    auto const tapped = reportReasonButtons.find(reference);
    if (tapped == reportReasonButtons.end()) return;
    // Released before the new one is pressed, so that tapping the same button again leaves it
    // pressed.
    if (selected) selected->SetButtonState(false);
    selected = tapped->second;
    selected->SetButtonState(true);
    SafeInvoke(enableContinueButton);
}
