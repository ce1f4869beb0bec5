// The subject that a player chose for the first questions of a match.
#pragma once
#include "match/questions/records/Question.h"

struct CategorySelection {
    std::optional<Model::Question::SubjectType> ChosenSubject; // none: left to chance
    int NumQuestionsAffected = 0;
};
