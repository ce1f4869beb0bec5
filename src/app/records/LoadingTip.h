// A hint to read while the game loads.
#pragma once
#include "data/refdata/Models.h"
#include "data/refdata/ReferenceStore.h"

namespace Model {

// One row of reference data. A field added here also needs an entry in the `Describe` list below,
// which names the members one by one.
struct LoadingTip {
    enum class ContentTypes : std::int32_t { None, StaticText, FormatWithNativeGamePlatformName };

    std::string Reference;
    int MinLevel = 0;
    int MaxLevel = 0;          // 0: no limit
    std::string IconReference; // a picture in tips/
    std::string ContentReference;
    ContentTypes ContentType = ContentTypes::None;
};

}

// Pairs each enumerator with its text. A new content type needs a line here too, or it has no
// name.
template <> struct Names<Model::LoadingTip::ContentTypes> {
    using ContentTypes = Model::LoadingTip::ContentTypes;
    static constexpr std::pair<ContentTypes, std::string_view> entries[]{
        {ContentTypes::None, "None"},
        {ContentTypes::StaticText, "StaticText"},
        {ContentTypes::FormatWithNativeGamePlatformName, "FormatWithNativeGamePlatformName"},
    };
};

// `ContentReference` is the one field tied to another model: it refers to a `Translation` row.
template <> struct Describe<Model::LoadingTip> {
    static constexpr std::string_view name = "LoadingTip";
    static constexpr FieldList fields{
        Member<&Model::LoadingTip::Reference>,
        Member<&Model::LoadingTip::MinLevel>,
        Member<&Model::LoadingTip::MaxLevel>,
        Member<&Model::LoadingTip::IconReference>,
        Member<&Model::LoadingTip::ContentReference, To<Model::Translation>>,
        Member<&Model::LoadingTip::ContentType>,
    };
};

// An empty derived type, so that the store has a plain name.
struct LoadingTipStore : ReferenceStore<Model::LoadingTip> {};
