// Asks what is wrong with a question. Sending and leaving are both reported, with the reason that is chosen then.
#pragma once
#include "match/screens/dialogs/ReportReasonButton.h"
#include "match/screens/question/QuestionTimer.h"
#include "ui/dialogs/GenericModal.h"

class QuestionTimeLeft;
class ReportReasonButtonController;

struct ReportQuestionModalData {
    std::vector<ReportReasonButton::Reason> ReportReasons;
    // "continue" or "dismiss"; there may be no reason.
    std::function<void(std::string const& buttonPressed, ReportReasonButton::Reason const& reason)> SendReport;
    Callback OnComplete; // also when the game closes the dialog
    Ref<QuestionTimer const> Timer;
};

class ReportQuestionModal : public GenericModal {
public:
    using Data = ReportQuestionModalData;

    void Initialize(Data const& given);

protected:
    void BeforeHide() override;

private:
    friend struct Describe<ReportQuestionModal>;

    void SetCanContinue(bool on);
    void SendAndClose(std::string const& buttonPressed);

    Ref<JButton> continueButton;
    Ref<Text> optionSelectText;
    Ref<ReportReasonButtonController> reportReasonButtonController;
    Ref<QuestionTimeLeft> clock;
    Data data;
};
