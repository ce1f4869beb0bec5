// The reasons for a report, of which one at a time is chosen.
#pragma once
#include "match/screens/dialogs/ReportReasonButton.h"
#include "ui/instantiators/MultiPrefabInstantiator.h"

// Keeps the choice among the reason buttons; Initialize starts over with a new list and no choice,
// and UpdateButtons moves the choice to the button with that reference.
class ReportReasonButtonController : public Component {
public:
    void Initialize(std::vector<ReportReasonButton::Reason> const& reasons, Callback onChosen);
    void UpdateButtons(std::string const& reference);
    // Null until a reason is tapped.
    ReportReasonButton const* CurrentlySelectedButton() const { return selected.Get(); }

private:
    friend struct Describe<ReportReasonButtonController>;

    Ref<Utilities::MultiPrefabInstantiator> reportReasonButtonInstantiator;
    std::map<std::string, Ref<ReportReasonButton>> reportReasonButtons;
    Callback enableContinueButton;
    Ref<ReportReasonButton> selected;
};
