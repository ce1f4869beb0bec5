// What differs by language or by region, such as the address of a legal page. The reference is "ID_KEY":
// "display_name_en", "terms_of_service_url_us".
#pragma once
#include "data/refdata/ReferenceStore.h"

namespace Model {

// One value for one language. The constants are the ids that callers pass to the store, and each
// is the first half of a reference.
struct LangSettings {
    static constexpr char const* DISPLAY_NAME = "display_name";
    static constexpr char const* SUPPORT_NAME = "support_name";
    static constexpr char const* DATE_FORMAT = "date_format";
    static constexpr char const* GACHA_ODDS_URL = "gacha_odds_url";
    static constexpr char const* FAQ_URL = "faq_url";

    // Must equal what ConstructReference makes of Id and LangKey, or GetValue won't find the row:
    // "date_format" and "de" make "date_format_de".
    std::string Reference;
    std::string Id;
    std::string LangKey;
    std::string Value;
};

// One value for one region, built like LangSettings but kept in a store of its own.
struct RegionSettings {
    static constexpr char const* TERMS_OF_SERVICE_URL = "terms_of_service_url";
    static constexpr char const* PRIVACY_POLICY_URL = "privacy_policy_url";

    // The region part is in lower case here, as the lookup asks for it that way.
    std::string Reference;
    std::string Id;
    std::string RegionKey;
    std::string Value;
};

}

template <> struct Describe<Model::LangSettings> {
    static constexpr std::string_view name = "LangSettings";
    // Names the four fields of a row; the id constants are not data of a row and stay out.
    static constexpr FieldList fields{
        Member<&Model::LangSettings::Reference>,
        Member<&Model::LangSettings::Id>,
        Member<&Model::LangSettings::LangKey>,
        Member<&Model::LangSettings::Value>,
    };
};

template <> struct Describe<Model::RegionSettings> {
    static constexpr std::string_view name = "RegionSettings";
    static constexpr FieldList fields{
        Member<&Model::RegionSettings::Reference>,
        Member<&Model::RegionSettings::Id>,
        Member<&Model::RegionSettings::RegionKey>,
        Member<&Model::RegionSettings::Value>,
    };
};

// Finds rows by a reference put together from id and language, so callers need not know its form.
struct LangSettingsStore : ReferenceStore<Model::LangSettings> {
    static std::string ConstructReference(std::string_view id, std::string_view langKey);
    // Empty when there is none.
    static std::string GetValue(std::string_view id, std::string_view langKey);
};

struct RegionSettingsStore : ReferenceStore<Model::RegionSettings> {
    static std::string ConstructReference(std::string_view id, std::string_view regionKey);
    // Tells a missing row from an empty value, which GetValue can't. LanguageService needs this to
    // choose between a region and the default.
    static bool ValueExistsForIdAndRegion(std::string_view id, std::string_view regionKey);
    static std::string GetValue(std::string_view id, std::string_view regionKey);
};
