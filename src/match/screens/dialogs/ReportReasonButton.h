// One reason in the dialog that reports a question.
#pragma once
#include "match/records/CommunityReportButtonOptions.h"
#include "ui/buttons/JButton.h"

// Holds one reason and shows it as pressed or not; a tap only reports the reference, and the owner
// decides what is pressed.
class ReportReasonButton : public Component {
public:
    using Reason = CommunityReportButtonOptionsStore::Row;

    void Initialize(Reason reason, std::function<void(std::string const& reference)> onClick);
    // Swaps the look only; the button does not store whether it is pressed.
    void SetButtonState(bool pressed);
    Reason const& ReportReasonOptions() const { return reportReasonOptions; }

private:
    friend struct Describe<ReportReasonButton>;

    Ref<Text> reportReasonText;
    Ref<SceneObject> buttonUnpressed;
    Ref<SceneObject> buttonPressed;
    Ref<JButton> button;
    Reason reportReasonOptions;
};
