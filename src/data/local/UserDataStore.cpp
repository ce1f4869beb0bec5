/*
 * Keeps the loose values in an ordered map of shared records, which Load fills from the database.
 * Set and Delete change the map and the stored record together, so reading needs memory alone. The
 * getters for numbers and flags fetch the text and hand it to one shared parser; dates go through
 * the Model class at the end, which itself reads and writes through the store's text functions.
 */
#include "data/local/UserDataStore.h"

#include "core/collections/OrderedMap.h"
#include "core/texts/StringExtensions.h"
#include "core/time/TimeTools.h"
#include "data/local/PlayerDataHelper.h"
#include "engine/services/Log.h"

namespace UserDataStore {
namespace {

OrderedMap<std::string, std::shared_ptr<Model::UserData>> userData;
bool loaded = false;

template <class T, class Read>
T Parsed(std::string const& key, std::optional<T> const& defaultValue, std::string_view type, Read read) {
    // A missing key with a default ends here without a warning. Without a default, GetString below
    // raises KeyNotFound.
    if (defaultValue && !Exists(key)) return *defaultValue;
    if (auto const value = read(GetString(key))) return *value;
    std::string const problem = "The key '" + key + "' was not parseable as " + std::string(type);
    if (!defaultValue) throw InvalidFormat(problem);
    // Failing would fail again at every start, and on every device of the player.
    Log::Warning(problem);
    return *defaultValue;
}

std::optional<float> ReadFloat(std::string const& text) {
    auto const number = ReadNumber<float>(WithoutGroups(text));
    // Infinity and NaN count as unreadable, so the caller gets the default or InvalidFormat
    // instead.
    return number && std::isfinite(*number) ? number : std::nullopt;
}

}

void Load(bool force) {
    if (loaded && !force) return;
    // Set before the work begins, so that an unforced Load called from within it returns at once.
    loaded = true;
    PlayerDataHelper::LoadBeforeUserData();
    Replace(PlayerData::ReadAllFromDB<Model::UserData>());
}

void Unload() {
    userData.clear();
    loaded = false;
}

bool Loaded() { return loaded; }

void Replace(std::vector<std::shared_ptr<Model::UserData>> const& newData) {
    userData.clear();
    // Should two records share a reference, the later one wins.
    for (auto const& record : newData) userData.insert_or_assign(record->Reference, record);
}

void Set(std::string const& key, std::string const& value, bool setDirty) {
    // A new key gets an empty pointer here, filled on the next line. A known record is changed in
    // place, so whoever else holds it sees the new value.
    auto& record = userData[key];
    if (!record) record = std::make_shared<Model::UserData>(key, value);
    record->Value = value;
    record->Write(setDirty);
}

void Set(std::string const& key, bool value, bool setDirty) { Set(key, value ? "True" : "False", setDirty); }

void Set(std::string const& key, float value, bool setDirty) { Set(key, DisplayText(value), setDirty); }

void Delete(std::string const& key) {
    auto const* record = userData.get_if(key);
    if (!record) return;
    (*record)->Delete();
    // Comes last, because the record pointer leads into the map and must not be used after the
    // erase.
    userData.erase(key);
}

bool Exists(std::string const& key) { return userData.contains(key); }

std::vector<std::string> AllKeys() {
    std::vector<std::string> keys;
    for (auto const& [key, record] : userData) keys.push_back(key);
    return keys;
}

std::string GetString(std::string const& key, std::optional<std::string> defaultValue) {
    // A stored text wins even when it is empty; the default is for a missing key only.
    if (auto const* record = userData.get_if(key)) return (*record)->Value;
    if (defaultValue) return *std::move(defaultValue);
    throw KeyNotFound("The user data key '" + key + "' was not found");
}

int GetInt(std::string const& key, std::optional<int> defaultValue) {
    return Parsed(key, defaultValue, "an int", ReadNumber<int>);
}

std::int64_t GetLong(std::string const& key, std::optional<std::int64_t> defaultValue) {
    return Parsed(key, defaultValue, "a long", ReadNumber<std::int64_t>);
}

float GetFloat(std::string const& key, std::optional<float> defaultValue) {
    return Parsed(key, defaultValue, "a float", ReadFloat);
}

bool GetBool(std::string const& key, std::optional<bool> defaultValue) {
    return Parsed(key, defaultValue, "a bool", StringExtensions::ReadBool);
}

DateTime GetDateTime(std::string const& key, std::optional<DateTime> defaultValue) {
    return Model::BackwardsCompatibleDateTimeUserData(key, defaultValue).Get();
}

}

DateTime Model::BackwardsCompatibleDateTimeUserData::Get() const {
    std::string const text = GetAsString();
    try {
        return TimeTools::UTCDateFromString(text);
    } catch (InvalidFormat const&) {
    }
    // Tried in this order: "3/25/2020 14:05:00" fits the first form, while "25/03/2020 2:05:00 PM"
    // fails there, as 25 is no month, and fits the second.
    for (auto const* olderForm : {"M/dd/yyyy H:mm:ss", "dd/MM/yyyy h:mm:ss tt"}) {
        try {
            return DateTime::Parse(text, olderForm);
        } catch (Failure const&) {
        }
    }
    return defaultValue.value_or(DateTime());
}

void Model::BackwardsCompatibleDateTimeUserData::Set(std::optional<DateTime> value) const {
    // Without a value the key is still written, not deleted, so Exists stays true.
    UserDataStore::Set(key, value ? TimeTools::StringFromDate(*value) : "");
}
