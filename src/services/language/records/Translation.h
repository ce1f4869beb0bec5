// A text of the game in the language the player reads.
#pragma once
#include "data/refdata/ReferenceStore.h"

namespace Model {

struct Translation {
    std::string Reference;
    std::string En; // in whatever language the depot holds
};

}

template <> struct Describe<Model::Translation> {
    static constexpr std::string_view name = "Translation";
    static constexpr bool localized = true;
    static constexpr std::tuple fields{
        Field{"reference", &Model::Translation::Reference},
        Field{"en", &Model::Translation::En},
    };
};

struct TranslationStore : ReferenceStore<Model::Translation> {};
