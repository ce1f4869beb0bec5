/*
 * Builds the references of the language and region settings and looks up their values. Both stores
 * work alike, except that region keys are put into lower case.
 */
#include "services/language/records/LocaleSettings.h"

#include "core/texts/Utf8.h"

namespace {

// A missing row and an empty value look the same to the caller.
template <class Row> std::string ValueOf(Row const& row) { return row ? row->Value : ""; }
}

std::string LangSettingsStore::ConstructReference(std::string_view id, std::string_view langKey) {
    return std::string(id) + "_" + std::string(langKey);
}

std::string LangSettingsStore::GetValue(std::string_view id, std::string_view langKey) {
    return ValueOf(Get(ConstructReference(id, langKey)));
}

std::string RegionSettingsStore::ConstructReference(std::string_view id, std::string_view regionKey) {
    // LocaleManager has "US", while the reference ends in "_us". Language keys get no such
    // treatment and must come as "en".
    return std::string(id) + "_" + Utf8::ToLower(regionKey);
}

bool RegionSettingsStore::ValueExistsForIdAndRegion(std::string_view id, std::string_view regionKey) {
    return Contains(ConstructReference(id, regionKey));
}

std::string RegionSettingsStore::GetValue(std::string_view id, std::string_view regionKey) {
    return ValueOf(Get(ConstructReference(id, regionKey)));
}
