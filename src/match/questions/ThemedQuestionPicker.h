// Mixes questions of a themed room into those of a usual match.
#pragma once
#include "events/records/ThemedQuestionInfo.h"
#include "match/questions/QuestionPicker.h"

// Supplies only the themed share: for a level with a quota, the override asks QuestionStore for
// unseen questions of the room's pack.
class ThemedQuestionPicker : public CustomQuestionPicker {
public:
    ThemedQuestionPicker(int quantity, int themedQuantity, Model::ThemedQuestionInfo info, bool allowEasyFtue,
                         bool allowScaleDifficulty)
        : CustomQuestionPicker(quantity, themedQuantity, allowEasyFtue, allowScaleDifficulty)
        , themedQuestionInfo(std::move(info)) {}

protected:
    Questions CustomPickQuestionsAtDifficulty(int level) override;

private:
    // Owned by the picker, as the pack's reference is asked for anew at each pick.
    Model::ThemedQuestionInfo themedQuestionInfo;
};
