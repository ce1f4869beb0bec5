// A notification that is worded differently each time.
#pragma once
#include "data/refdata/Models.h"
#include "data/refdata/ReferenceStore.h"

namespace Model {

struct NotificationWithVariants {
    std::string Reference;
    std::string BaseLangKey; // the texts are this and ".variant_1", ".variant_2" ...
    int NumVariants = 0;

    // From 0.
    std::string GetLangKey(int variantIndex) const {
        // The index counts from 0 but the keys from 1: with NumVariants 3, indices 0 to 2 give
        // ".variant_1" to ".variant_3". The range is not checked here, so the caller keeps the
        // index below NumVariants.
        return BaseLangKey + ".variant_" + std::to_string(variantIndex + 1);
    }
};

}

template <> struct Describe<Model::NotificationWithVariants> {
    static constexpr std::string_view name = "NotificationWithVariants";
    // Code that goes through Describe sees just the members listed here, so a new one must be
    // added.
    static constexpr FieldList fields{
        Member<&Model::NotificationWithVariants::Reference>,
        Member<&Model::NotificationWithVariants::BaseLangKey>,
        Member<&Model::NotificationWithVariants::NumVariants>,
    };
};

struct NotificationWithVariantsStore : ReferenceStore<Model::NotificationWithVariants> {};
