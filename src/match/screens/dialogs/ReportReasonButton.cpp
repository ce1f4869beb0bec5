/*
 * Shows the translated text of one reason and passes its reference to the click handler; a tap
 * does not change the look by itself, that waits for SetButtonState.
 */
#include "match/screens/dialogs/ReportReasonButton.h"

#include "ui/ScreenKit.h"

template <> struct Describe<ReportReasonButton> {
    static constexpr std::string_view name = "ReportReasonButton";
    static constexpr FieldList fields{
        Member<&ReportReasonButton::reportReasonText>,
        Member<&ReportReasonButton::buttonUnpressed>,
        Member<&ReportReasonButton::buttonPressed>,
        Member<&ReportReasonButton::button>,
    };
};
template struct Registered<ReportReasonButton>;

void ReportReasonButton::Initialize(Reason reason, std::function<void(std::string const&)> onClick) {
    // From here on the member is read, as the parameter has been moved from. The reason must not
    // be null.
    reportReasonOptions = std::move(reason);
    reportReasonText->SetText(TranslationStore::GetText(reportReasonOptions->TranslationReference));
    button->SetAction(std::move(onClick), reportReasonOptions->Reference);
    SetButtonState(false);
}

void ReportReasonButton::SetButtonState(bool pressed) {
    buttonPressed->SetActive(pressed);
    buttonUnpressed->SetActive(!pressed);
}
