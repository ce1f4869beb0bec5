// What is reported of the tutorial.
#pragma once
#include "match/questions/records/Question.h"

namespace QuizoraLogger::FTUELogger {

// The parameter is reported only for the steps on lifelines and on using an expert, as the
// question number.
void FTUEModalAppear(std::string const& reference, int parameter);
void FTUEButtonClick(std::string const& reference);
void FTUEIncorrectFreeContinue(int timesUsedThisQuestion, int timesUsedThisGame);
void FTUEChooseCategoriesContinue(std::vector<Model::Question::SubjectType> const& categories);

}
