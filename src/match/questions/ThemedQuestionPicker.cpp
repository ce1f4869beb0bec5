#include "match/questions/ThemedQuestionPicker.h"

#include "match/questions/QuestionStore.h"

// No new pack is asked for, however few are left: none would add to the room's own. Where all of a level were seen, the
// bank's question keeps its place.
QuestionPicker::Questions ThemedQuestionPicker::CustomPickQuestionsAtDifficulty(int level) {
    int const quota = questionsAtDifficulty[level];
    if (quota <= 0) return {};
    return QuestionStore::Pick({.Difficulty = level,
                                .Quantity = quota,
                                .PreferLocal = true,
                                .OnlyUnseen = true,
                                .PackReference = themedQuestionInfo.PackReferenceForLang()});
}
