// The money ladder that a match shows.
#pragma once
#include "data/refdata/Models.h"
#include "data/refdata/ReferenceStore.h"

namespace Model {

struct QuestionTierValues {
    std::string Reference;
    std::vector<int> Cash;                       // one prize for each question, from the bottom
    std::vector<std::string> CashTextsReference; // shown in place of the number where not empty

    int TierCount() const { return static_cast<int>(Cash.size()); }
};

}

template <> struct Describe<Model::QuestionTierValues> {
    static constexpr std::string_view name = "QuestionTierValues";
    static constexpr FieldList fields{
        Member<&Model::QuestionTierValues::Reference>,
        Member<&Model::QuestionTierValues::Cash>,
        Field{"cash_texts", &Model::QuestionTierValues::CashTextsReference, To<Model::Translation>},
    };
};

struct QuestionTierValuesStore : ReferenceStore<Model::QuestionTierValues> {};
