/*
 * Looks up a setting's text by its key and turns it into the type the caller asks for. Each getter
 * hands a parser to ReadSetting, which takes the text from Setting, where an override goes before
 * the loaded row. If the key is missing or the parser throws, the shipped row is read instead.
 * SetValue replaces a loaded row, while Override fills a map outside the store.
 */
#include "data/settings/SettingsStore.h"

#include "core/numbers/Numbers.h"
#include "core/time/TimeTools.h"
#include "data/refdata/Log.h"
#include "data/refdata/StoreSource.h"
#include "engine/frame/RunState.h"

template class ReferenceStore<Model::Settings>;

namespace {
using Com::Tarv::RefData::RowStore;

std::map<std::string, Model::Settings, std::less<>> overridden;

Model::Settings const& Setting(RowStore const& store, std::string_view reference) {
    if (auto const given = overridden.find(reference); given != overridden.end()) return given->second;
    if (auto const* row = store.Get(reference)) return *static_cast<Model::Settings const*>(row->get());
    throw KeyNotFound("There is no setting \"" + std::string(reference) + "\"");
}

using Value = std::optional<std::string>;

// What stands in for the settings that the server has left out or spoiled. Each is reported once.
struct StandIns : std::map<std::string, Value, std::less<>> {};

template <class Parse> auto ReadSetting(RowStore const& store, std::string_view reference, Parse parse) {
    try {
        return parse(Setting(store, reference).Value);
    } catch (InvalidOperation const&) {
        throw; // the store is not loaded
    } catch (std::exception const& fault) {
        auto& standIns = RunState<StandIns>();
        if (auto const known = standIns.find(reference); known != standIns.end()) return parse(known->second);
        for (auto const& row : store.ShippedRows()) {
            auto const& shipped = *static_cast<Model::Settings const*>(row.get());
            if (shipped.Reference != reference) continue;
            // Parsed before it is noted and logged: if the shipped text fails as well, its own
            // exception goes to the caller and nothing is remembered.
            auto const value = parse(shipped.Value);
            standIns.emplace(reference, shipped.Value);
            Com::Tarv::RefData::Log::Exception(
                Failure("The setting " + shipped.Reference +
                        " can't be used, the shipped value takes its place: " + fault.what()));
            return value;
        }
        throw;
    }
}

float FloatOf(Value const& value) {
    if (!value) return 0;
    auto const plain = ReadNumber<float>(*value);
    float const number = plain ? *plain : ParseNumber<float>(WithoutGroups(*value));
    // An infinity or NaN that parsed well is refused here, which sends ReadSetting to the shipped
    // value.
    if (!std::isfinite(number)) throw InvalidFormat("\"" + *value + "\" is no number");
    return number;
}
}

bool SettingsStore::GetBool(std::string_view reference) {
    // This parser takes any text, so "true" or a missing value reads as false without a report.
    return ReadSetting(Store(), reference, [](Value const& value) { return value == "1"; });
}

int SettingsStore::GetInt(std::string_view reference) {
    return ReadSetting(Store(), reference, [](Value const& value) { return value ? ParseNumber<int>(*value) : 0; });
}

float SettingsStore::GetFloat(std::string_view reference) { return ReadSetting(Store(), reference, FloatOf); }

std::optional<std::string> SettingsStore::GetString(std::string_view reference) {
    return ReadSetting(Store(), reference, [](Value const& value) { return value; });
}

DateTime SettingsStore::GetDateTime(std::string_view reference) {
    return ReadSetting(Store(), reference, [](Value const& value) {
        return TimeTools::UTCDateFromString(value.value_or("")).WithKind(DateTimeKind::Utc);
    });
}

void SettingsStore::SetValue(std::string_view reference, std::string value) {
    // Called only for its KeyNotFound, which keeps an unknown key from getting a row. An
    // overridden key counts as known, and its override goes on hiding the new row.
    Setting(Store(), reference);
    Store().Replace(std::make_shared<Model::Settings>(Model::Settings{std::string(reference), std::move(value)}));
}

void SettingsStore::SetBool(std::string_view reference, bool value) { SetValue(reference, value ? "1" : "0"); }

void SettingsStore::Override(std::map<std::string, std::string> const& values) {
    // The new set replaces the old one whole; an empty map ends all overrides.
    overridden.clear();
    for (auto const& [reference, value] : values) overridden.emplace(reference, Model::Settings{reference, value});
}
