/*
 * Turns moments of the tutorial into analytics events of the group "ftue", each named after the
 * step or the action it is about.
 */
#include "lobby/tutorial/TutorialReports.h"

#include "core/collections/ListExtensions.h"
#include "core/numbers/Numbers.h"
#include "engine/frame/RunState.h"
#include "services/analytics/QuizoraLogger.h"

namespace QuizoraLogger {
namespace {

struct TutorialHints {
    int ftueUseLifelineCount = 0;
    int ftueUseExpertCount = 0;
};

}

void FTUELogger::FTUEModalAppear(std::string const& reference, int parameter) {
    // Both forms of a step report under one name: ftue_question_lifelines_v2 is sent as
    // ftue_question_lifelines_modal_appear.
    std::string const step = reference.ends_with("_v2") ? reference.substr(0, reference.size() - 3) : reference;
    auto& shown = RunState<TutorialHints>();
    EventData facts;
    // Counted before it is sent, so the first appearance has the quantity 1.
    if (step == "ftue_question_lifelines") facts.SetQuantity(++shown.ftueUseLifelineCount).SetQuestionNumber(parameter);
    if (step == "ftue_question_use_expert") facts.SetQuantity(++shown.ftueUseExpertCount).SetQuestionNumber(parameter);
    Send("ftue", step + "_modal_appear", facts);
}

// Unlike in FTUEModalAppear, a _v2 ending stays in the name.
void FTUELogger::FTUEButtonClick(std::string const& reference) { Send("ftue", reference + "_button_pressed"); }

void FTUELogger::FTUEIncorrectFreeContinue(int timesUsedThisQuestion, int timesUsedThisGame) {
    Send("ftue", "ftue_question_incorrect_free_continue",
         EventData().SetMatchId(MatchId()).SetStock(NumberText(timesUsedThisQuestion)).SetQuantity(timesUsedThisGame));
}

void FTUELogger::FTUEChooseCategoriesContinue(std::vector<Model::Question::SubjectType> const& categories) {
    auto const names = ListExtensions::Join(categories, ", ", Model::Question::SerializeSubjectType);
    Send("ftue", "ftue_choose_categories_modal_continue", EventData().SetName(names));
}
}
