// A hash map that keeps the order in which entries came. Rewards are listed, weights are drawn and files are written in
// that order, so players see it. An overwritten entry keeps its place; a new one takes the place that was freed last.
//
// It speaks like the maps of the standard library. Texts are looked up without making a std::string. References to
// entries hold until the next insertion, and removing an entry disturbs no other. Never change a key in place.
#pragma once
#include "core/Failures.h"

#include <cstdint>
#include <functional>
#include <initializer_list>
#include <iterator>
#include <limits>
#include <optional>
#include <string>
#include <string_view>
#include <utility>
#include <vector>

template <class Key> struct KeyHash : std::hash<Key> {};
template <> struct KeyHash<std::string> {
    using is_transparent = void;
    std::size_t operator()(std::string_view text) const { return std::hash<std::string_view>{}(text); }
};

template <class Key, class Value, class Hash = KeyHash<Key>> class OrderedMap {
    using Place = std::uint32_t;
    static constexpr Place none = std::numeric_limits<Place>::max();

public:
    using key_type = Key;
    using mapped_type = Value;
    using value_type = std::pair<Key, Value>;
    using size_type = std::size_t;

    template <bool Const> class Iterator;
    using iterator = Iterator<false>;
    using const_iterator = Iterator<true>;

    OrderedMap() = default;
    OrderedMap(std::initializer_list<value_type> list) { insert(list.begin(), list.end()); }
    template <std::input_iterator It> OrderedMap(It first, It last) { insert(first, last); }

    std::size_t size() const { return count; }
    bool empty() const { return count == 0; }
    iterator begin() { return {slots.data(), slots.data() + slots.size()}; }
    iterator end() { return {slots.data() + slots.size(), slots.data() + slots.size()}; }
    const_iterator begin() const { return {slots.data(), slots.data() + slots.size()}; }
    const_iterator end() const { return {slots.data() + slots.size(), slots.data() + slots.size()}; }

    template <class K = Key> bool contains(K const& key) const { return Locate(key) != none; }
    template <class K = Key> iterator find(K const& key) { return At(Locate(key)); }
    template <class K = Key> const_iterator find(K const& key) const { return At(Locate(key)); }

    // The value under a key, or nullptr.
    template <class K = Key> Value* get_if(K const& key) {
        Place const place = Locate(key);
        return place == none ? nullptr : &slots[place].entry->second;
    }
    template <class K = Key> Value const* get_if(K const& key) const {
        return const_cast<OrderedMap*>(this)->get_if(key);
    }
    template <class K = Key> Value& at(K const& key) {
        if (Value* value = get_if(key)) return *value;
        throw KeyNotFound("The given key was not present in the dictionary.");
    }
    template <class K = Key> Value const& at(K const& key) const { return const_cast<OrderedMap*>(this)->at(key); }
    template <class K = Key> Value& operator[](K&& key) { return try_emplace(std::forward<K>(key)).first->second; }

    // Adds an entry unless the key is there already; the flag says whether it was added.
    template <class K = Key, class... Arguments>
    std::pair<iterator, bool> try_emplace(K&& key, Arguments&&... arguments) {
        std::size_t const hash = Hash{}(key);
        if (Place const place = Locate(key, hash); place != none) return {At(place), false};
        // Made before there is a place for it: the arguments may stand in this map, which moves when it grows.
        value_type entry(std::piecewise_construct, std::forward_as_tuple(std::forward<K>(key)),
                         std::forward_as_tuple(std::forward<Arguments>(arguments)...));
        Place const place = FreePlace();
        slots[place].entry.emplace(std::move(entry));
        TakePlace(place, hash);
        return {At(place), true};
    }
    template <class K = Key, class V = Value> std::pair<iterator, bool> insert_or_assign(K&& key, V&& value) {
        if (Value* present = get_if(key)) {
            *present = std::forward<V>(value);
            return {find(key), false};
        }
        return try_emplace(std::forward<K>(key), std::forward<V>(value));
    }
    std::pair<iterator, bool> insert(value_type entry) {
        return try_emplace(std::move(entry.first), std::move(entry.second));
    }
    template <std::input_iterator It> void insert(It first, It last) {
        for (; first != last; ++first) try_emplace(first->first, first->second);
    }

    template <class K = Key>
    requires(!std::is_convertible_v<K const&, const_iterator>) std::size_t erase(K const& key) {
        Place const place = Locate(key);
        if (place == none) return 0;
        Free(place);
        return 1;
    }
    iterator erase(const_iterator where) {
        Place const place = static_cast<Place>(where.slot - slots.data());
        Free(place);
        return At(place);
    }
    void clear() { *this = {}; }
    void reserve(std::size_t wanted) {
        slots.reserve(wanted);
        if (wanted > heads.size()) Rehash(wanted);
    }

    // The same entries; their order doesn't count.
    friend bool operator==(OrderedMap const& one, OrderedMap const& two) {
        if (one.count != two.count) return false;
        for (auto const& [key, value] : one) {
            Value const* other = two.get_if(key);
            if (!other || !(*other == value)) return false;
        }
        return true;
    }

private:
    struct Slot {
        std::optional<value_type> entry;
        std::size_t hash = 0;
        Place next = none; // in its chain, or among the freed places
    };

    std::vector<Slot> slots;
    std::vector<Place> heads; // of the chains; their number is a power of two
    Place lastFreed = none;
    std::size_t count = 0;

    // Spreads numbers and addresses, whose own hash is their value.
    std::size_t Chain(std::size_t hash) const { return ((hash * 0x9E3779B97F4A7C15u) >> 32) & (heads.size() - 1); }

    template <class K> Place Locate(K const& key) const { return count == 0 ? none : Locate(key, Hash{}(key)); }
    template <class K> Place Locate(K const& key, std::size_t hash) const {
        if (heads.empty()) return none;
        for (Place place = heads[Chain(hash)]; place != none; place = slots[place].next)
            if (slots[place].hash == hash && slots[place].entry->first == key) return place;
        return none;
    }

    iterator At(Place place) {
        Slot* const end = slots.data() + slots.size();
        return {place == none ? end : slots.data() + place, end};
    }
    const_iterator At(Place place) const { return const_cast<OrderedMap*>(this)->At(place); }

    Place FreePlace() {
        if (lastFreed != none) return lastFreed;
        if (slots.size() == heads.size()) Rehash(slots.size() + 1);
        slots.emplace_back();
        // Until its entry stands, the place counts as freed: a constructor that throws leaves the map whole.
        lastFreed = static_cast<Place>(slots.size() - 1);
        return lastFreed;
    }

    void TakePlace(Place place, std::size_t hash) {
        lastFreed = slots[place].next;
        slots[place].hash = hash;
        Link(place);
        ++count;
    }

    void Free(Place place) {
        Place* link = &heads[Chain(slots[place].hash)];
        while (*link != place) link = &slots[*link].next;
        *link = slots[place].next;
        slots[place].entry.reset();
        slots[place].next = lastFreed;
        lastFreed = place;
        --count;
    }

    void Link(Place place) {
        Place& head = heads[Chain(slots[place].hash)];
        slots[place].next = head;
        head = place;
    }

    void Rehash(std::size_t wanted) {
        std::size_t size = 4;
        while (size < wanted) size *= 2;
        heads.assign(size, none);
        for (Place place = 0; place < slots.size(); ++place)
            if (slots[place].entry) Link(place);
    }
};

template <class Key, class Value, class Hash> template <bool Const> class OrderedMap<Key, Value, Hash>::Iterator {
    using SlotPointer = std::conditional_t<Const, Slot const*, Slot*>;

public:
    using iterator_category = std::forward_iterator_tag;
    using difference_type = std::ptrdiff_t;
    using value_type = OrderedMap::value_type;
    using pointer = std::conditional_t<Const, value_type const*, value_type*>;
    using reference = std::conditional_t<Const, value_type const&, value_type&>;

    Iterator() = default;
    Iterator(SlotPointer start, SlotPointer stop)
        : slot(start)
        , end(stop) {
        SkipFreed();
    }
    operator Iterator<true>() const { return {slot, end}; }

    reference operator*() const { return *slot->entry; }
    pointer operator->() const { return &*slot->entry; }
    Iterator& operator++() {
        ++slot;
        SkipFreed();
        return *this;
    }
    Iterator operator++(int) {
        Iterator const before = *this;
        ++*this;
        return before;
    }
    friend bool operator==(Iterator const& one, Iterator const& two) { return one.slot == two.slot; }

private:
    friend OrderedMap;

    void SkipFreed() {
        while (slot != end && !slot->entry) ++slot;
    }

    SlotPointer slot = nullptr;
    SlotPointer end = nullptr;
};
