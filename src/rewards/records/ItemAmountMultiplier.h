// A factor with a name, so that many rewards can be turned up or down at once.
#pragma once
#include "data/refdata/Models.h"
#include "data/refdata/ReferenceStore.h"

namespace Model {

struct ItemAmountMultiplier {
    std::string Reference;
    float Multiplier = 0;
};

}

template <> struct Describe<Model::ItemAmountMultiplier> {
    static constexpr std::string_view name = "ItemAmountMultiplier";
    static constexpr FieldList fields{
        Member<&Model::ItemAmountMultiplier::Reference>,
        Member<&Model::ItemAmountMultiplier::Multiplier>,
    };
};

struct ItemAmountMultiplierStore : ReferenceStore<Model::ItemAmountMultiplier> {};
