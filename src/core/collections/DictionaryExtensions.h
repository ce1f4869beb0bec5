// Lists and counts under keys, and a few ways to read a map. Maps are OrderedMap, so "first" is what came first.
#pragma once
#include "core/chance/Random.h"
#include "core/collections/OrderedMap.h"
#include "core/numbers/Numbers.h"

namespace DictionaryExtensions {

template <class K, class V> using Dictionary = OrderedMap<K, V>;
template <class K, class V> using Lists = OrderedMap<K, std::vector<V>>;

// The type's default for an empty map.
template <class K, class V> K FirstKey(Dictionary<K, V> const& dict) {
    return dict.empty() ? K() : dict.begin()->first;
}

template <class K, class V>
void CreateOrAddToList(Lists<K, V>& dict, std::type_identity_t<K> const& key, std::type_identity_t<V> val) {
    dict[key].push_back(std::move(val));
}
// An empty list makes no entry.
template <class K, class V> void CreateOrAddToList(Lists<K, V>& dict, std::type_identity_t<K> const& key,
                                                   std::type_identity_t<std::vector<V>> const& list) {
    for (V const& val : list) dict[key].push_back(val);
}
template <class K, class V> void CreateOrAddToList(Lists<K, V>& target, Lists<K, V> const& toAdd) {
    for (auto const& [key, list] : toAdd) CreateOrAddToList(target, key, list);
}

// A count that falls to 0 stays in the map; a whole number stops at the ends of its range.
template <class K, class V>
void CreateOrAddToCount(Dictionary<K, V>& dict, std::type_identity_t<K> const& key, std::type_identity_t<V> val) {
    V& count = dict[key];
    if constexpr (std::integral<V>)
        count = Clamped<V>(std::int64_t{count} + val);
    else
        count += val;
}
// False, and nothing changes, when there is less than that.
template <class K> bool RemoveOrReduceCount(Dictionary<K, int>& dict, std::type_identity_t<K> const& key, int val) {
    int* const count = dict.get_if(key);
    if (!count || *count < val) return false;
    *count -= val;
    if (*count == 0) dict.erase(key);
    return true;
}

template <class K, class V> void Merge(Dictionary<K, V>& dict, Dictionary<K, V> const& other) {
    for (auto const& [key, value] : other) dict.insert_or_assign(key, value);
}
template <class K, class V, class Predicate>
Dictionary<K, V> Filter(Dictionary<K, V> const& dict, Predicate shouldKeep) {
    Dictionary<K, V> kept;
    for (auto const& entry : dict)
        if (shouldKeep(entry)) kept.insert(entry);
    return kept;
}

// The type's default when no entry holds the value. Works for every map that can be walked.
template <class Map> auto GetKeyWithValue(Map const& dict, typename Map::mapped_type const& value) {
    for (auto const& [key, present] : dict)
        if (present == value) return key;
    return typename Map::key_type();
}
template <class K, class V> V GetValueOrDefault(Dictionary<K, V> const& dictionary, std::type_identity_t<K> const& key,
                                                std::type_identity_t<V> defaultVal = {}) {
    V const* const value = dictionary.get_if(key);
    return value ? *value : std::move(defaultVal);
}
// Any one entry; there must be one.
template <class K, class V> std::pair<K, V> const& GetRandomEntry(Dictionary<K, V> const& dictionary) {
    if (dictionary.empty()) throw OutOfRange("Nothing can be drawn from an empty map.");
    return *std::next(dictionary.begin(), Torvick::Rand().Next(static_cast<int>(dictionary.size())));
}
}
