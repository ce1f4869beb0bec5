/*
 * Turns what happens in a match into named analytics events with their facts. Small helpers fill
 * the fields that related events share, and each report adds its own before handing the whole to
 * MatchAction, UIEvent or Send. Nothing is stored here: the match id and the seconds left are read
 * at the moment of the call, so a report has to be made while they still fit. The same field can
 * mean different things in different events, so a change to a shared helper alters every report
 * built on it.
 */
#include "match/MatchReports.h"

#include "core/numbers/Numbers.h"
#include "core/texts/EnumNames.h"
#include "lobby/stages/records/Stage.h"
#include "match/records/PowerUp.h"
#include "match/records/PowerUpNudging.h"
#include "services/analytics/events/StandardEvents.h"

namespace QuizoraLogger {
namespace {

// Shared by the offer of categories and the choice from them, so the two can be compared field by
// field. Rank holds the number of the reroll here, whereas in the question reports it holds the
// difficulty.
EventData CategoryFacts(int totalQuestions, int rerollAttemptNumber, int numQuestionsAffected) {
    return EventData().SetQuantity(totalQuestions).SetRank(rerollAttemptNumber).SetAmount(numQuestionsAffected);
}

// The match id is read here, so both mastery events belong to the match that is current when they
// are sent.
EventData StageMasteryData(std::string const& stage, int tier, int quantity) {
    return EventData().SetMatchId(MatchId()).SetStage(stage).SetTier(tier).SetQuantity(quantity);
}

EventData ReplayDiscountData(Model::Stage const& stage, int discountPercent) {
    return EventData().SetSource(stage.Reference).SetAmount(discountPercent);
}

}

// Adds the id of the current match to the action, so callers pass only the facts.
void MatchAction(std::string const& action, EventData const& facts) {
    Send(Com::Tarv::Ondex::MatchAction(MatchId(), action), facts);
}

// The tier is the index as given, without an offset. Reports may overwrite a field afterwards, as
// ReportQuestion does with subject and type.
EventData QuestionFacts(int index, Model::Question const& question, int totalQuestions, std::string const& round) {
    return EventData()
        .SetQuestion(question.Reference)
        .SetSubject(question.SubjectString)
        .SetTier(index)
        .SetType(question.IsThemed() ? "t" : "f")
        .SetQuantity(totalQuestions)
        .SetRoundReference(round);
}

void MatchPowerUpUsed(int index, Model::Question const& question, Model::PowerUp const& powerUp, bool stock, bool free,
                      int totalQuestions, std::string const& round) {
    // Free wins over stock: a free use is sent as FREE even when stock is true. Otherwise TRUE
    // means that it came from stock, and FALSE that it did not.
    char const* const paidWith = free ? "FREE" : stock ? "TRUE" : "FALSE";
    MatchAction("use_powerup",
                QuestionFacts(index, question, totalQuestions, round).SetName(powerUp.Reference).SetStock(paidWith));
}

// Sends both the text of the answer and the text that stood on the screen, as the two may differ.
void MatchAnswerQuestion(int index, Model::Question const& question, Model::Answer const& answer, int totalQuestions,
                         std::string const& round, EventData::Text const& uiAnswerText) {
    MatchAction("answer_question", QuestionFacts(index, question, totalQuestions, round)
                                       .SetCorrect(answer.Correct)
                                       .SetAnswerText(answer.Text)
                                       .SetAnswerTextUI(uiAnswerText)
                                       .SetRank(question.Difficulty));
}

void MatchTimeout(int index, Model::Question const& question, int totalQuestions, std::string const& round) {
    MatchAction("timeout", QuestionFacts(index, question, totalQuestions, round).SetRank(question.Difficulty));
}

void MatchWalk(int index, Model::Question const& question, int totalQuestions, std::string const& round) {
    MatchAction("walk", QuestionFacts(index, question, totalQuestions, round).SetRank(question.Difficulty));
}

// Differs from the other question reports in several fields: the tier is one higher, so index 4 is
// sent as 5, the subject is the name of the enum member, and themed is written out as True or
// False. The helper's values for subject and type are replaced, so these lines have to follow it.
void ReportQuestion(int index, Model::Question const& question, int totalQuestions, std::string const& round,
                    std::string const& buttonPressed, EventData::Text const& reason) {
    // Takes the first answer marked as correct. The end has to be tested before the text is read;
    // a question without a right answer is sent with an empty text.
    auto const right = std::ranges::find_if(question.Answers, &Model::Answer::Correct);
    std::string const answer = right == question.Answers.end() ? "" : right->Text;
    EventData facts = QuestionFacts(index + 1, question, totalQuestions, round);
    facts.SetSubject(EnumExtensions::MemberName(question.Subject()))
        .SetRank(question.Difficulty)
        .SetStatus(buttonPressed);
    facts.SetType(question.IsThemed() ? "True" : "False").SetAnswerText(answer).SetAnswerTextUI(answer);
    // Without a reason, the source field is left unset.
    if (reason) facts.SetSource(reason);
    MatchAction("report_question", facts);
}

void MatchCategoryReceive(int totalQuestions, int rerollAttemptNumber, int numQuestionsAffected,
                          std::vector<Model::Question::SubjectType> const& subjectOptions, bool randomIncluded) {
    std::vector<std::string> names;
    for (auto const subject : subjectOptions) names.push_back(EnumExtensions::MemberName(subject));
    // The random choice goes last, under the same word that MatchCategorySelect sends when no
    // subject was chosen.
    if (randomIncluded) names.emplace_back("none");
    static constexpr std::array places{&EventData::SetCategoryOne, &EventData::SetCategoryTwo,
                                       &EventData::SetCategoryThree, &EventData::SetCategoryFour,
                                       &EventData::SetCategoryFive};
    EventData facts = CategoryFacts(totalQuestions, rerollAttemptNumber, numQuestionsAffected);
    // There are five fields, and the shorter of the two lists sets the limit. Three subjects and
    // the random choice fill the first four; with five subjects, the random choice is the sixth
    // name and is dropped. The brackets around the member pointer are needed, because a call binds
    // more tightly than the .* operator.
    for (std::size_t i = 0; i < std::min(names.size(), places.size()); ++i) (facts.*places[i])(names[i]);
    MatchAction("category_receive", facts);
}

void MatchCategorySelect(int totalQuestions, int rerollAttemptNumber, int numQuestionsAffected,
                         std::optional<Model::Question::SubjectType> selectedCategory) {
    MatchAction("category_select",
                CategoryFacts(totalQuestions, rerollAttemptNumber, numQuestionsAffected)
                    .SetSource(selectedCategory ? EnumExtensions::MemberName(*selectedCategory) : "none"));
}

// The time is what is left at the moment of the call, so this has to be sent when the nudge
// appears and not later.
void PowerUpNudge(Model::PowerUp const& powerUp, Model::PowerUpNudging const& nudge, int questionTier) {
    UIEvent("nudge_suggestion", EventData()
                                    .SetMatchId(MatchId())
                                    .SetItem(powerUp.Reference)
                                    .SetCriteria(nudge.Reference)
                                    .SetTier(questionTier)
                                    .SetTime(SecondsLeftInLastQuestion()));
}

void ExtraLifeButtonClick(int index, std::string const& status, std::string const& type) {
    UIEvent("extra_life_button_click", EventData().SetTier(index).SetStatus(status).SetType(type));
}

void ExtraLifeModalAppear(int index) { UIEvent("extra_life_modal_appear", EventData().SetTier(index)); }

// The stock is sent as text, since the same field also carries words such as FREE in the power-up
// report.
void StageMasteryProgress(std::string const& stage, int tier, int stock, int quantity) {
    Send("stage_mastery", "stage_mastery_progress",
         StageMasteryData(stage, tier, quantity).SetStock(NumberText(stock)));
}

void StageMasteryComplete(std::string const& stage, int tier, int quantity) {
    Send("stage_mastery", "stage_mastery_complete", StageMasteryData(stage, tier, quantity));
}

void ReplayDiscountCelebrationModalTriggered(Model::Stage const& stage, int discountPercent) {
    UIEvent("replay_discount_modal_appear", ReplayDiscountData(stage, discountPercent));
}

// Uses the same facts as the report of the closing below, which adds only the reason, so an
// appearance can be matched with its click.
void ReplayDiscountForfeitDiscountTriggered(Model::Stage const& stage, int discountPercent,
                                            int numOfConsecutiveReplays) {
    UIEvent("replay_lose_discount_modal_appear",
            ReplayDiscountData(stage, discountPercent).SetRank(numOfConsecutiveReplays));
}

void ReplayDiscountForfeitDiscountClosed(Model::Stage const& stage, std::string const& clickReason, int discountPercent,
                                         int numOfConsecutiveReplays) {
    UIEvent("replay_lose_discount_modal_button_click",
            ReplayDiscountData(stage, discountPercent).SetRank(numOfConsecutiveReplays).SetStatus(clickReason));
}
}
