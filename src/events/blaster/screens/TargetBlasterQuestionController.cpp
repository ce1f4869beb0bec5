/*
 * Fills the view with the new question first and triggers the tutorial after that, so that the
 * tutorial starts on a view that has already been updated.
 */
#include "events/blaster/screens/TargetBlasterQuestionController.h"

#include "match/screens/question/QuestionView.h"
#include "ui/ScreenKit.h"

template <> struct Describe<TargetBlasterQuestionController> {
    using Base = QuestionController;
    static constexpr std::string_view name = "TargetBlasterQuestionController";
    static constexpr FieldList<> fields{};
};
template struct Registered<TargetBlasterQuestionController>;

void TargetBlasterQuestionController::UpdateForNewQuestion(bool isViaPowerup) {
    view->UpdateForNewQuestion(isViaPowerup, true);
    TriggerTutorial();
}
