// Picks all questions of one match, from easy to hard and none twice. Make one for each pick.
#pragma once
#include "match/questions/CategorySelection.h"
#include "match/questions/QuestionsDifficultiesCalculator.h"

class QuestionPicker {
public:
    using Questions = std::vector<Model::Question>;

    // New players get their starter questions where that is allowed, and then no scaling.
    QuestionPicker(int questions, bool allowEasyFtue, bool allowScaleDifficulty,
                   std::optional<CategorySelection> selection = std::nullopt);
    virtual ~QuestionPicker() = default;

    // The lowest rung first. Fewer when the bank has no more.
    Questions Pick();

protected:
    virtual void PickQuestions();
    std::vector<std::string> PickedReferences() const;

    bool const easyFtue;
    QuestionsDifficultiesCalculator::Quotas const questionsAtDifficulty;
    // By level; level 0 holds what fills the gaps.
    std::array<Questions, Model::Question::MAX_DIFFICULTY + 1> pickedQuestions;

private:
    void PickQuestionsAtDifficulty(int level);
    void FillInMissingQuestions();

    int totalQuestions;
    std::optional<CategorySelection> categorySelection;
};

// Puts questions from a source of its own in the place of some that the bank gave.
class CustomQuestionPicker : public QuestionPicker {
public:
    CustomQuestionPicker(int questions, int fromOwnSource, bool allowEasyFtue, bool allowScaleDifficulty)
        : QuestionPicker(questions, allowEasyFtue, allowScaleDifficulty)
        , customQuantity(fromOwnSource) {}

protected:
    void PickQuestions() final;
    // No more than the level's quota.
    virtual Questions CustomPickQuestionsAtDifficulty(int level) = 0;

private:
    std::map<int, Questions> SelectCustomQuestions();
    void ApplyCustomQuestions(int level, Questions const& custom);

    int customQuantity;
};
