// The first matches of a player who chose subjects: questions picked by hand, of those subjects at first, and of any
// subject more and more often.
#pragma once
#include "match/questions/QuestionPicker.h"

namespace Model {
struct FtueChooseCategoriesQuestion;
}

class FtueChooseCategoriesQuestionPicker : public CustomQuestionPicker {
public:
    using Subjects = std::vector<Model::Question::SubjectType>;

    FtueChooseCategoriesQuestionPicker(int questions, int fromChosenCategories, Subjects chosen, bool allowEasyFtue,
                                       bool allowScaleDifficulty)
        : CustomQuestionPicker(questions, fromChosenCategories, allowEasyFtue, allowScaleDifficulty)
        , chosenCategories(std::move(chosen)) {}

private:
    using Found = std::optional<Model::Question>;
    using Rows = std::vector<std::shared_ptr<Model::FtueChooseCategoriesQuestion const>>;

    Questions CustomPickQuestionsAtDifficulty(int level) override;
    Found FindFtueQuestion(int game, int level) const;
    Found FindCannedQuestionWithProbability(int level, float percentOfAnySubject) const;
    Found ChooseRandomUnseenQuestionFromList(Rows const& rows) const;
    Found PickRandomPvPQuestion(Subjects const& subjects, int level) const;
    Rows OfChosenSubjects(Rows const& rows) const;

    Subjects chosenCategories;
    std::vector<std::string> questionsPickedSoFar;
};
