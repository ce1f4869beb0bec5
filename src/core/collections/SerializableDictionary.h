// A map that templates and files keep as two lists.
#pragma once
#include "core/collections/OrderedMap.h"
#include "core/numbers/Numbers.h"

// Data is the map to work with; the two lists only mirror it for storage. Changes to Data reach
// them when BeforeStoring runs.
template <class Key, class Value> struct SerializableDictionary {
    OrderedMap<Key, Value> Data;
    std::vector<Key> keys;
    std::vector<Value> values;

    void BeforeStoring() {
        // Emptied first, so that storing twice doesn't double the lists. Equal indices in both
        // belong to one entry.
        keys.clear();
        values.clear();
        for (auto const& [key, value] : Data) {
            keys.push_back(key);
            values.push_back(value);
        }
    }
    void AfterLoading() {
        // Emptied before the check, so lists of unequal length leave an empty map. A repeated key
        // leaves the entries before it.
        Data.clear();
        if (keys.size() != values.size())
            throw InvalidOperation("there are " + NumberText(keys.size()) + " keys and " + NumberText(values.size()) +
                                   " values after deserialization. Make sure that both key and value types are "
                                   "serializable.");
        for (std::size_t i = 0; i < keys.size(); ++i)
            if (!Data.try_emplace(keys[i], values[i]).second) throw InvalidArgument("A key stands there twice.");
    }
};
