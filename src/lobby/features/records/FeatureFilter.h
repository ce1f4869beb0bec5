// Keeps a feature, an event or an offer to some languages or device locales, or away from them.
#pragma once
#include "data/refdata/Models.h"
#include "engine/values/Describe.h"

#include <cstdint>
#include <string>
#include <vector>

namespace Model {

// Tests the player's language or device locale against a list, and the type decides both which of
// the two is compared and whether a match admits or rejects. A filter whose type was never set
// rejects, and one such filter is enough to close a feature, since Feature requires all of them to
// pass.
struct FeatureFilter {
    enum class FilterType : std::int32_t {
        None, // lets nobody through
        LangAllowedList,
        LangBlockedList,
        LocaleAllowedList,
        LocaleBlockedList
    };

    FilterType Type = FilterType::None;
    // Language keys or locales, depending on Type; the two are not mixed within one filter.
    std::vector<std::string> Arguments;

    bool CriteriaMet() const;
};

}

template <> struct Names<Model::FeatureFilter::FilterType> {
    using Type = Model::FeatureFilter::FilterType;
    static constexpr std::pair<Type, std::string_view> entries[]{
        {Type::None, "None"},
        {Type::LangAllowedList, "LangAllowedList"},
        {Type::LangBlockedList, "LangBlockedList"},
        {Type::LocaleAllowedList, "LocaleAllowedList"},
        {Type::LocaleBlockedList, "LocaleBlockedList"},
    };
};

template <> struct Describe<Model::FeatureFilter> {
    static constexpr std::string_view name = "FeatureFilter";
    static constexpr FieldList fields{
        Member<&Model::FeatureFilter::Type>,
        Member<&Model::FeatureFilter::Arguments>,
    };
};
