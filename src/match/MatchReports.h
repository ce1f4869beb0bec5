// What is reported of a match: its questions and lifelines, the choice of a subject, mastery and the replay discount.
// Reports that take the records of a mode stand with the rules of the match.
#pragma once
#include "match/questions/records/Question.h"
#include "services/analytics/QuizoraLogger.h"

namespace Model {
struct PowerUp;
struct PowerUpNudging;
struct Stage;
}

namespace QuizoraLogger {

// One action in the running match, and the facts that every action on a question has.
void MatchAction(std::string const& action, EventData const& facts);
EventData QuestionFacts(int index, Model::Question const& question, int totalQuestions, std::string const& round);

void MatchPowerUpUsed(int index, Model::Question const& question, Model::PowerUp const& powerUp, bool stock, bool free,
                      int totalQuestions, std::string const& round);
void MatchAnswerQuestion(int index, Model::Question const& question, Model::Answer const& answer, int totalQuestions,
                         std::string const& round, EventData::Text const& uiAnswerText);
void MatchTimeout(int index, Model::Question const& question, int totalQuestions, std::string const& round);
void MatchWalk(int index, Model::Question const& question, int totalQuestions, std::string const& round);
void ReportQuestion(int index, Model::Question const& question, int totalQuestions, std::string const& round,
                    std::string const& buttonPressed, EventData::Text const& reason);
void MatchCategoryReceive(int totalQuestions, int rerollAttemptNumber, int numQuestionsAffected,
                          std::vector<Model::Question::SubjectType> const& subjectOptions, bool randomIncluded);
void MatchCategorySelect(int totalQuestions, int rerollAttemptNumber, int numQuestionsAffected,
                         std::optional<Model::Question::SubjectType> selectedCategory);

void PowerUpNudge(Model::PowerUp const& powerUp, Model::PowerUpNudging const& nudge, int questionTier);
void ExtraLifeButtonClick(int index, std::string const& status, std::string const& type);
void ExtraLifeModalAppear(int index);

void StageMasteryProgress(std::string const& stage, int tier, int stock, int quantity);
void StageMasteryComplete(std::string const& stage, int tier, int quantity);

void ReplayDiscountCelebrationModalTriggered(Model::Stage const& stage, int discountPercent);
void ReplayDiscountForfeitDiscountTriggered(Model::Stage const& stage, int discountPercent,
                                            int numOfConsecutiveReplays);
void ReplayDiscountForfeitDiscountClosed(Model::Stage const& stage, std::string const& clickReason, int discountPercent,
                                         int numOfConsecutiveReplays);
}
