#include "data/settings/SettingsStore.h"

#include "core/numbers/Numbers.h"
#include "core/time/TimeTools.h"
#include "data/refdata/StoreSource.h"

template class ReferenceStore<Model::Settings>;

namespace {
using Com::Tarv::RefData::RowStore;

std::map<std::string, Model::Settings, std::less<>> overridden;

Model::Settings const& Setting(RowStore const& store, std::string_view reference) {
    if (auto const given = overridden.find(reference); given != overridden.end()) return given->second;
    if (auto const* row = store.Get(reference)) return *static_cast<Model::Settings const*>(row->get());
    throw KeyNotFound("There is no setting \"" + std::string(reference) + "\"");
}
}

bool SettingsStore::GetBool(std::string_view reference) { return Setting(Store(), reference).Value == "1"; }

int SettingsStore::GetInt(std::string_view reference) {
    auto const& value = Setting(Store(), reference).Value;
    return value ? ParseNumber<int>(*value) : 0;
}

float SettingsStore::GetFloat(std::string_view reference) {
    auto const& value = Setting(Store(), reference).Value;
    if (!value) return 0;
    auto const plain = ReadNumber<float>(*value);
    float const number = plain ? *plain : ParseNumber<float>(WithoutGroups(*value));
    if (!std::isfinite(number)) throw InvalidFormat("\"" + *value + "\" is no number");
    return number;
}

std::optional<std::string> SettingsStore::GetString(std::string_view reference) {
    return Setting(Store(), reference).Value;
}

DateTime SettingsStore::GetDateTime(std::string_view reference) {
    return TimeTools::UTCDateFromString(GetString(reference).value_or("")).WithKind(DateTimeKind::Utc);
}

void SettingsStore::SetValue(std::string_view reference, std::string value) {
    Setting(Store(), reference);
    Store().Replace(std::make_shared<Model::Settings>(Model::Settings{std::string(reference), std::move(value)}));
}

void SettingsStore::SetBool(std::string_view reference, bool value) { SetValue(reference, value ? "1" : "0"); }

void SettingsStore::Override(std::map<std::string, std::string> const& values) {
    overridden.clear();
    for (auto const& [reference, value] : values) overridden.emplace(reference, Model::Settings{reference, value});
}
