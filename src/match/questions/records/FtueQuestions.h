// Questions chosen by hand for somebody's first matches. "-1" in place of a question marks a row without one.
#pragma once
#include "data/refdata/ReferenceStore.h"
#include "match/questions/records/Question.h"

namespace Model {

inline constexpr std::string_view INVALID_QUESTION_REF = "-1";

struct FtueQuestion {
    std::string Reference;
    int Game = 0; // from this one on; 1 is the first
    int Difficulty = 0;
    std::string QuestionReference;

    bool IsValid() const { return QuestionReference != INVALID_QUESTION_REF; }
};

// For players who chose their subjects.
struct FtueChooseCategoriesQuestion {
    std::string Reference;
    std::string RawSubjectType; // the name of a Question::SubjectType
    int Game = 0;               // so many were finished before
    int Difficulty = 0;
    std::string QuestionReference;

    bool IsValid() const { return QuestionReference != INVALID_QUESTION_REF; }
};

}

template <> struct Describe<Model::FtueQuestion> {
    static constexpr std::string_view name = "FtueQuestion";
    static constexpr bool localized = true;
    static constexpr FieldList fields{
        Member<&Model::FtueQuestion::Reference>,
        Member<&Model::FtueQuestion::Game>,
        Member<&Model::FtueQuestion::Difficulty>,
        Member<&Model::FtueQuestion::QuestionReference>,
    };
};

template <> struct Describe<Model::FtueChooseCategoriesQuestion> {
    static constexpr std::string_view name = "FtueChooseCategoriesQuestion";
    static constexpr bool localized = true;
    static constexpr FieldList fields{
        Member<&Model::FtueChooseCategoriesQuestion::Reference>,
        Member<&Model::FtueChooseCategoriesQuestion::RawSubjectType>,
        Member<&Model::FtueChooseCategoriesQuestion::Game>,
        Member<&Model::FtueChooseCategoriesQuestion::Difficulty>,
        Member<&Model::FtueChooseCategoriesQuestion::QuestionReference>,
    };
};

struct FtueQuestionStore : ReferenceStore<Model::FtueQuestion> {
    static std::vector<Row> AllValidQuestions();
    static bool PlayerIsWithinStarterQuestionRange();
    // The unseen question of the latest row that holds for this match; matches count from 1.
    static std::optional<Model::Question> PickStarterQuestions(int difficulty, int gameNumber);
};

struct FtueChooseCategoriesQuestionStore : ReferenceStore<Model::FtueChooseCategoriesQuestion> {
    static std::vector<Row> AllValidQuestions();
    static bool EligibleForFtueQuestions();
    static std::vector<Model::Question> GetQuestionsFromStore(std::vector<Row> const& rows);
    // How often, in percent, a question may be of any subject. It grows with the matches played.
    static float PercentageProbabilityForRandomCategory();
};
