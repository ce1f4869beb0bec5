// How likely the crowd is right about a question of the ladder.
#pragma once
#include "data/refdata/ReferenceStore.h"

namespace Model {

struct AskCrowdCorrectRate {
    std::string Reference;
    int QuestionNumber = 0;     // from 1
    float CrowdCorrectRate = 0; // from 0 to 1
};

}

template <> struct Describe<Model::AskCrowdCorrectRate> {
    static constexpr std::string_view name = "AskCrowdCorrectRate";
    static constexpr FieldList fields{
        Member<&Model::AskCrowdCorrectRate::Reference>,
        Member<&Model::AskCrowdCorrectRate::QuestionNumber>,
        Member<&Model::AskCrowdCorrectRate::CrowdCorrectRate>,
    };
};

struct AskCrowdCorrectRateStore : ReferenceStore<Model::AskCrowdCorrectRate> {};
