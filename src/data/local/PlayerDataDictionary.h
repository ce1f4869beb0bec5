// A record that is itself a dictionary, for small maps such as the unlocked features or the high scores. All of them
// share one model name and are told apart by their reference alone. Changes stay in memory until the owner calls Write.
#pragma once
#include "core/collections/OrderedMap.h"
#include "data/local/PlayerData.h"

template <class Value> class PlayerDataDictionary : public PlayerRecord<PlayerDataDictionary<Value>> {
public:
    using PlayerRecord<PlayerDataDictionary>::PlayerRecord;

    // The record as stored, or an empty one.
    static std::shared_ptr<PlayerDataDictionary> ReadOrCreate(std::string const& reference) {
        return PlayerData::Read(reference, std::make_shared<PlayerDataDictionary>(reference));
    }

    bool ContainsKey(std::string const& key) const { return entries.contains(key); }
    // A missing key raises KeyNotFound.
    Value const& Get(std::string const& key) const { return entries.at(key); }
    // None when it is missing.
    Value const* TryGetValue(std::string const& key) const { return entries.get_if(key); }
    void Set(std::string const& key, Value value) { entries.insert_or_assign(key, std::move(value)); }
    // A key that is there already raises InvalidArgument.
    void Add(std::string const& key, Value value) {
        if (!entries.try_emplace(key, std::move(value)).second)
            throw InvalidArgument("The key '" + key + "' is there already");
    }
    int Count() const { return static_cast<int>(entries.size()); }

    // In the order in which the keys first came.
    auto begin() const { return entries.begin(); }
    auto end() const { return entries.end(); }

private:
    friend struct JsonValue<PlayerDataDictionary>;
    OrderedMap<std::string, Value> entries;
};

template <class Value> struct Describe<PlayerDataDictionary<Value>> {
    static constexpr std::string_view model = "unlocked_features";
};

template <class Value> struct JsonValue<PlayerDataDictionary<Value>> {
    static Json Write(PlayerDataDictionary<Value> const& record) { return ToJson(record.entries); }
    static PlayerDataDictionary<Value> Read(Json const& json) {
        PlayerDataDictionary<Value> record;
        ReadJson(json, record.entries);
        return record;
    }
};
