// Questions chosen by hand for somebody's first matches. "-1" in place of a question marks a row without one.
#pragma once
#include "data/refdata/ReferenceStore.h"

namespace Model {

struct FtueQuestion {
    std::string Reference;
    int Game = 0; // from this one on; 1 is the first
    int Difficulty = 0;
    std::string QuestionReference;
};

// For players who chose their subjects.
struct FtueChooseCategoriesQuestion {
    std::string Reference;
    std::string RawSubjectType; // the name of a Question::SubjectType
    int Game = 0;               // so many were finished before
    int Difficulty = 0;
    std::string QuestionReference;
};

}

template <> struct Describe<Model::FtueQuestion> {
    static constexpr std::string_view name = "FtueQuestion";
    static constexpr bool localized = true;
    static constexpr std::tuple fields{
        Field{"reference", &Model::FtueQuestion::Reference},
        Field{"game", &Model::FtueQuestion::Game},
        Field{"difficulty", &Model::FtueQuestion::Difficulty},
        Field{"question_reference", &Model::FtueQuestion::QuestionReference},
    };
};

template <> struct Describe<Model::FtueChooseCategoriesQuestion> {
    static constexpr std::string_view name = "FtueChooseCategoriesQuestion";
    static constexpr bool localized = true;
    static constexpr std::tuple fields{
        Field{"reference", &Model::FtueChooseCategoriesQuestion::Reference},
        Field{"raw_subject_type", &Model::FtueChooseCategoriesQuestion::RawSubjectType},
        Field{"game", &Model::FtueChooseCategoriesQuestion::Game},
        Field{"difficulty", &Model::FtueChooseCategoriesQuestion::Difficulty},
        Field{"question_reference", &Model::FtueChooseCategoriesQuestion::QuestionReference},
    };
};

struct FtueQuestionStore : ReferenceStore<Model::FtueQuestion> {};
struct FtueChooseCategoriesQuestionStore : ReferenceStore<Model::FtueChooseCategoriesQuestion> {};
