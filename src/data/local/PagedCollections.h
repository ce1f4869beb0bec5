// Collections too long or too open-ended for one record. They live in pages of 50 slots, every change writes the pages
// it touched at once, and all questions are answered from memory.
#pragma once
#include "data/local/PlayerDataDictionary.h"

using PlayerDataPage = std::shared_ptr<PlayerDataDictionary<std::string>>;

// A list of texts, which may hold the same one twice. Empty texts are not kept.
class PlayerDataStringCollection {
public:
    // Zero pages or fewer means that there is no limit.
    explicit PlayerDataStringCollection(std::string baseReference, int maximumPageCount = 0);

    // False when the text is empty or all pages are full.
    bool Add(std::string const& item);
    // Takes one occurrence away.
    bool Remove(std::string const& item);
    void Clear();

    bool Contains(std::string const& item) const;
    int Count() const { return static_cast<int>(allItems.size()); }
    std::vector<std::string> const& AsList() const { return allItems; }

private:
    std::string NextDataPageReference() const;

    std::string baseReference;
    int maximumPageCount;
    std::vector<PlayerDataPage> pages;
    std::vector<std::string> allItems;
};

// What a dictionary that lives in pages answers from memory.
class PagedDictionary {
public:
    bool ContainsKey(std::string const& key) const { return entries.contains(key); }
    // A missing key raises KeyNotFound.
    std::string const& Get(std::string const& key) const { return entries.at(key); }
    std::string GetValue(std::string const& key, std::string const& defaultValue = "") const;
    int Count() const { return static_cast<int>(entries.size()); }
    auto begin() const { return entries.begin(); }
    auto end() const { return entries.end(); }

protected:
    OrderedMap<std::string, std::string> entries;
};

// A dictionary of texts by key. Each page is two records: one for the keys, one for the values.
class PlayerDataVariableKeyDictionary : public PagedDictionary {
public:
    explicit PlayerDataVariableKeyDictionary(std::string baseReference, int maximumPageCount = 0);

    // Adds or replaces. False when the key is empty or all pages are full.
    bool Add(std::string const& key, std::string const& value);
    bool Remove(std::string const& key);
    void Clear();

private:
    struct Page {
        PlayerDataPage keys;
        PlayerDataPage values;
    };
    std::string NextDataPageReference() const;
    void Write(Page const& page, std::string const& slot, std::string const& key, std::string const& value);

    std::string baseReference;
    int maximumPageCount;
    std::vector<Page> pages;
};

// A dictionary that remembers the 49 keys added last, in a ring of 50 slots. A key keeps the value it came with.
class PlayerDataRollingKVPCollection : public PagedDictionary {
public:
    explicit PlayerDataRollingKVPCollection(std::string const& reference);

    void Add(std::string const& key, std::string const& value);

private:
    PlayerDataPage keys;
    PlayerDataPage values;
    int lastAddedIndex = 0;
};
