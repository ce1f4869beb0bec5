// The player's loose values: the level, the install time, a few flags. Each is a text under a key and a record of its
// own, stored at once and taken along to other devices.
//
//     UserDataStore::Set("level", 12);
//     int level = UserDataStore::GetInt("level", 1);
#pragma once
#include "core/collections/JsonPayload.h"
#include "core/numbers/Numbers.h"
#include "core/time/DateTime.h"
#include "data/local/PlayerData.h"

namespace Model {

struct UserData : PlayerRecord<UserData> {
    UserData() = default;
    UserData(std::string key, std::string value)
        : PlayerRecord(std::move(key))
        , Value(std::move(value)) {}

    std::string Value;
};

}

template <> struct Describe<Model::UserData> {
    static constexpr std::string_view model = "user_data";
    static constexpr FieldList fields{Member<&Model::UserData::Value>};
};

namespace UserDataStore {

void Load(bool force = false);
void Unload();
bool Loaded();
void Replace(std::vector<std::shared_ptr<Model::UserData>> const& newData);

// A value that is not set dirty stays on this device.
void Set(std::string const& key, std::string const& value, bool setDirty = true);
void Set(std::string const& key, bool value, bool setDirty = true);
void Set(std::string const& key, float value, bool setDirty = true);
template <std::integral Integer> void Set(std::string const& key, Integer value, bool setDirty = true) {
    Set(key, NumberText(value), setDirty);
}
inline void Set(std::string const& key, char const* value, bool setDirty = true) {
    Set(key, std::string(value), setDirty);
}
void Delete(std::string const& key);

bool Exists(std::string const& key);
std::vector<std::string> AllKeys();

// Without a default, a missing key raises KeyNotFound and a text that doesn't read as asked InvalidFormat.
std::string GetString(std::string const& key, std::optional<std::string> defaultValue = std::nullopt);
int GetInt(std::string const& key, std::optional<int> defaultValue = std::nullopt);
std::int64_t GetLong(std::string const& key, std::optional<std::int64_t> defaultValue = std::nullopt);
float GetFloat(std::string const& key, std::optional<float> defaultValue = std::nullopt);
bool GetBool(std::string const& key, std::optional<bool> defaultValue = std::nullopt);
// The start of year 1 when the key is missing; the default only stands in for a text that is no date.
DateTime GetDateTime(std::string const& key, std::optional<DateTime> defaultValue = std::nullopt);

// A value kept as JSON; the default when it is missing or can't be read.
template <class T> T GetObject(std::string const& key, T defaultValue = {}) {
    return JsonPayload::Parse<T>(GetString(key, "")).value_or(std::move(defaultValue));
}

}

namespace Model {

// A moment kept under a key, also in the forms that older versions wrote.
class BackwardsCompatibleDateTimeUserData {
public:
    explicit BackwardsCompatibleDateTimeUserData(std::string userDataKey, std::optional<DateTime> fallback = {})
        : key(std::move(userDataKey))
        , defaultValue(fallback) {}

    bool Exists() const { return UserDataStore::Exists(key); }
    std::string GetAsString() const { return UserDataStore::GetString(key, ""); }
    DateTime Get() const;
    void Set(std::optional<DateTime> value) const;

private:
    std::string key;
    std::optional<DateTime> defaultValue;
};

}
