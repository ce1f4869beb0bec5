/*
 * Keeps lists and dictionaries of texts in records of numbered slots. The constructors load them
 * into memory, and each later change is made both there and in the records, so the two must go on
 * holding the same things. In the collections that grow by pages, a slot is emptied rather than
 * removed, which leaves the page in place and lets a later addition fill the gap. Where keys and
 * values are separate records, the slot number joins them, and a new pair is written in one
 * transaction.
 */
#include "data/local/PagedCollections.h"

#include "core/collections/ListExtensions.h"
#include "core/numbers/Numbers.h"
#include "data/local/Transaction.h"

using Com::Tarv::Sqlite::Transaction;
using Dictionary = PlayerDataDictionary<std::string>;

namespace {

constexpr std::string_view keysSuffix = "_keys";
// Stands in the slot of the ring that the next key will take.
constexpr std::string_view ringMarker = "last_added_index";

// The first page bears the bare reference: a base of "items" gives "items", then "items#2", then
// "items#3".
std::string PageReference(std::string const& base, std::size_t number) {
    return number == 1 ? base : base + "#" + NumberText(number);
}

std::string KeysReference(std::string const& reference) { return reference + std::string(keysSuffix); }

std::optional<std::string> SlotOf(Dictionary const& page, std::string_view text) {
    for (auto const& [slot, stored] : page)
        if (stored == text) return slot;
    return std::nullopt;
}

// A slot that was emptied, or else a new one. A page that came back from the server may lack some in the middle.
std::optional<std::string> FreeSlot(Dictionary const& page, int firstSlot) {
    // Emptied slots go first, so a page grows only when it has no gap. After that 50 numbers are
    // tried, 0 to 49 for a list and 1 to 50 for a dictionary of keys; no result means that the
    // page is full.
    if (auto emptied = SlotOf(page, "")) return emptied;
    for (int slot = firstSlot; slot < firstSlot + PlayerData::MAX_KEYS; ++slot)
        if (!page.ContainsKey(NumberText(slot))) return NumberText(slot);
    return std::nullopt;
}

bool IsFull(std::size_t pageCount, int maximumPageCount) {
    return maximumPageCount > 0 && std::cmp_greater_equal(pageCount, maximumPageCount);
}

void EmptyAllSlots(Dictionary& page) {
    // The names are copied first, so that the page is not changed while it is being walked.
    std::vector<std::string> slots;
    for (auto const& [slot, stored] : page) slots.push_back(slot);
    for (auto const& slot : slots) page.Set(slot, "");
    page.Write();
}

void Store(Dictionary& page, std::string const& slot, std::string const& text) {
    page.Set(slot, text);
    page.Write();
}

}

PlayerDataStringCollection::PlayerDataStringCollection(std::string base, int maximumPages)
    : baseReference(std::move(base))
    , maximumPageCount(maximumPages) {
    // Each page that is pushed moves the next reference on by one. The first that is missing or
    // can't be read ends the loop and later ones are not looked for, so emptied pages must stay
    // where they are.
    while (auto page = PlayerData::Read<Dictionary>(NextDataPageReference())) {
        for (auto const& [slot, item] : *page)
            if (!item.empty()) allItems.push_back(item);
        pages.push_back(std::move(page));
    }
}

bool PlayerDataStringCollection::Add(std::string const& item) {
    if (item.empty()) return false;
    for (std::size_t i = 0;; ++i) {
        if (i == pages.size()) {
            if (IsFull(pages.size(), maximumPageCount)) return false;
            pages.push_back(std::make_shared<Dictionary>(NextDataPageReference()));
        }
        if (auto const slot = FreeSlot(*pages[i], 0)) {
            // In memory the item goes to the end even when its slot lies in a gap, so the order of
            // the list can differ after the next load.
            allItems.push_back(item);
            Store(*pages[i], *slot, item);
            return true;
        }
    }
}

bool PlayerDataStringCollection::Remove(std::string const& item) {
    if (item.empty()) return false;
    for (auto const& page : pages)
        if (auto const slot = SlotOf(*page, item)) {
            // Each text in a slot is also in this list, so the search finds one. Erasing at the
            // end of the list would be undefined.
            allItems.erase(std::ranges::find(allItems, item));
            Store(*page, *slot, "");
            return true;
        }
    return false;
}

void PlayerDataStringCollection::Clear() {
    allItems.clear();
    for (auto const& page : pages) EmptyAllSlots(*page);
}

bool PlayerDataStringCollection::Contains(std::string const& item) const {
    return ListExtensions::Contains(allItems, item);
}

std::string PlayerDataStringCollection::NextDataPageReference() const {
    return PageReference(baseReference, pages.size() + 1);
}

std::string PagedDictionary::GetValue(std::string const& key, std::string const& defaultValue) const {
    auto const* value = entries.get_if(key);
    return value ? *value : defaultValue;
}

PlayerDataVariableKeyDictionary::PlayerDataVariableKeyDictionary(std::string base, int maximumPages)
    : baseReference(std::move(base))
    , maximumPageCount(maximumPages) {
    while (true) {
        auto const reference = NextDataPageReference();
        Page page{PlayerData::Read<Dictionary>(KeysReference(reference)), PlayerData::Read<Dictionary>(reference)};
        if (!page.keys || !page.values) return;
        // A key without a value is left out, and of two slots with the same key the first one
        // counts.
        for (auto const& [slot, key] : *page.keys)
            if (auto const* value = page.values->TryGetValue(slot); value && !key.empty())
                entries.try_emplace(key, *value);
        pages.push_back(std::move(page));
    }
}

bool PlayerDataVariableKeyDictionary::Add(std::string const& key, std::string const& value) {
    if (key.empty()) return false;
    // The pages are searched and not the entries, because a key whose value was missing at load
    // stands in its slot but not in memory. Its key record is already right, so only the value is
    // written.
    for (auto const& page : pages)
        if (auto const slot = SlotOf(*page.keys, key)) {
            entries.insert_or_assign(key, value);
            Store(*page.values, *slot, value);
            return true;
        }
    for (std::size_t i = 0;; ++i) {
        if (i == pages.size()) {
            if (IsFull(pages.size(), maximumPageCount)) return false;
            auto const reference = NextDataPageReference();
            // Loading stops when either record of a page is missing, so the other one may already
            // be there.
            pages.push_back({Dictionary::ReadOrCreate(KeysReference(reference)), Dictionary::ReadOrCreate(reference)});
        }
        if (auto const slot = FreeSlot(*pages[i].keys, 1)) {
            Write(pages[i], *slot, key, value);
            return true;
        }
    }
}

void PlayerDataVariableKeyDictionary::Write(Page const& page, std::string const& slot, std::string const& key,
                                            std::string const& value) {
    entries.insert_or_assign(key, value);
    Transaction transaction;
    // The slot may still hold the value of a removed key. If the new key were saved without its
    // own value, the next load would pair it with the old one.
    Store(*page.keys, slot, key);
    Store(*page.values, slot, value);
    transaction.Commit();
}

// The value stays in its slot until a new key takes it.
bool PlayerDataVariableKeyDictionary::Remove(std::string const& key) {
    if (!ContainsKey(key)) return false;
    for (auto const& page : pages)
        if (auto const slot = SlotOf(*page.keys, key)) {
            entries.erase(key);
            Store(*page.keys, *slot, "");
            return true;
        }
    return false;
}

void PlayerDataVariableKeyDictionary::Clear() {
    entries.clear();
    // Emptying the keys is enough, since loading passes over slots whose key is empty.
    for (auto const& page : pages) EmptyAllSlots(*page.keys);
}

std::string PlayerDataVariableKeyDictionary::NextDataPageReference() const {
    return PageReference(baseReference, pages.size() + 1);
}

PlayerDataRollingKVPCollection::PlayerDataRollingKVPCollection(std::string const& reference)
    : keys(Dictionary::ReadOrCreate(KeysReference(reference)))
    , values(Dictionary::ReadOrCreate(reference)) {
    auto const marked = SlotOf(*keys, ringMarker);
    // Without a readable marker the ring starts at slot 0, and a number outside 0 to 49 is brought
    // back into that range.
    lastAddedIndex = std::clamp(marked ? ReadNumber<int>(*marked).value_or(0) : 0, 0, PlayerData::MAX_KEYS - 1);
    // The marker's slot can still hold the value of the key it pushed out, so the marker must be
    // left out by name.
    for (auto const& [slot, key] : *keys)
        if (auto const* value = values->TryGetValue(slot); value && key != ringMarker) entries.try_emplace(key, *value);
}

void PlayerDataRollingKVPCollection::Add(std::string const& key, std::string const& value) {
    // A known key is not moved forward in the ring either: it is pushed out when its old slot
    // comes up.
    if (ContainsKey(key)) return;
    auto const slot = NumberText(lastAddedIndex);
    // After slot 49 the ring goes on at 0: the key takes 49, the marker takes 0, and the key that
    // stood in 0 is forgotten.
    lastAddedIndex = (lastAddedIndex + 1) % PlayerData::MAX_KEYS;
    auto const next = NumberText(lastAddedIndex);

    // The marker pushes out the oldest key.
    if (auto const* oldest = keys->TryGetValue(next)) entries.erase(*oldest);
    entries.insert_or_assign(key, value);
    keys->Set(slot, key);
    // This overwrites the oldest key, so it had to leave the entries before.
    keys->Set(next, std::string(ringMarker));
    values->Set(slot, value);

    Transaction transaction;
    keys->Write();
    values->Write();
    transaction.Commit();
}
