/*
 * Lets the player pick a reason, then passes the pressed button and the reason to SendReport and
 * closes. The continue button is off until the reason list calls back with a first choice, while
 * closing works without one.
 */
#include "match/screens/dialogs/ReportQuestionModal.h"

#include "match/screens/dialogs/ReportReasonButtonController.h"
#include "match/screens/question/QuestionTimeLeft.h"
#include "ui/ScreenKit.h"

template <> struct Describe<ReportQuestionModal> {
    using Base = GenericModal;
    static constexpr std::string_view name = "ReportQuestionModal";
    static constexpr FieldList fields{
        Member<&ReportQuestionModal::continueButton>,
        Member<&ReportQuestionModal::optionSelectText>,
        Field{"reasons", &ReportQuestionModal::reportReasonButtonController},
        Member<&ReportQuestionModal::clock>,
    };
};
template struct Registered<ReportQuestionModal>;

void ReportQuestionModal::Initialize(Data const& given) {
    data = given;
    clock->Follow(*data.Timer);
    reportReasonButtonController->Initialize(data.ReportReasons, [this] { SetCanContinue(true); });
    SetCanContinue(false);
    continueButton->SetAction([this] { SendAndClose("continue"); });
    SetCloseAndBackButtonAction([this] { SendAndClose("dismiss"); });
}

void ReportQuestionModal::SetCanContinue(bool on) {
    continueButton->SetInteractable(on);
    optionSelectText->Owner().SetActive(!on);
}

void ReportQuestionModal::SendAndClose(std::string const& buttonPressed) {
    auto const* const chosen = reportReasonButtonController->CurrentlySelectedButton();
    // SendReport is emptied before it is called, so that a second press sends nothing. A dismissal
    // carries the chosen reason too, or null if there is none.
    SafeInvoke(std::exchange(data.SendReport, {}), buttonPressed, chosen ? chosen->ReportReasonOptions() : nullptr);
    Dismiss();
}

// Emptied in the same way, so OnComplete runs at most once for each Initialize.
void ReportQuestionModal::BeforeHide() { SafeInvoke(std::exchange(data.OnComplete, {})); }
