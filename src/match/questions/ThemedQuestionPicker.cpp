#include "match/questions/ThemedQuestionPicker.h"

#include "match/questions/QuestionStore.h"

// No new pack is asked for, however few are left: none would add to the room's own.
QuestionPicker::Questions ThemedQuestionPicker::CustomPickQuestionsAtDifficulty(int level) {
    int const quota = questionsAtDifficulty[level];
    if (quota <= 0) return {};
    return QuestionStore::Pick({.Difficulty = level,
                                .Quantity = quota,
                                .PreferLocal = true,
                                .PackReference = themedQuestionInfo.PackReferenceForLang()});
}
