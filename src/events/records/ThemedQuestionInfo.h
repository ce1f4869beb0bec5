// The questions of a themed room: how many of a match come from its own pack.
#pragma once
#include "data/refdata/Models.h"
#include "engine/values/Describe.h"

#include <string>

namespace Model {

struct ThemedQuestionInfo {
    std::string PackReference; // the English one
    int MinQuestions = 0;
    int MaxQuestions = 0;
    float Odds = 0; // of each question of the match

    std::string PackReferenceForLang() const;
};

}

template <> struct Describe<Model::ThemedQuestionInfo> {
    static constexpr std::string_view name = "ThemedQuestionInfo";
    static constexpr FieldList fields{
        Member<&Model::ThemedQuestionInfo::PackReference>,
        Member<&Model::ThemedQuestionInfo::MinQuestions>,
        Member<&Model::ThemedQuestionInfo::MaxQuestions>,
        Member<&Model::ThemedQuestionInfo::Odds>,
    };
};
