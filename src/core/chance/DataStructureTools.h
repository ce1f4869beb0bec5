// Draws by weight: what a gift box holds, which mission comes next, whom the player meets.
#pragma once
#include "core/collections/ListExtensions.h"
#include "engine/values/Describe.h"

#include <limits>

namespace DataStructureTools {

// A key drawn by its weight; the type's default for an empty map. One without weight never comes, unless it is the last
// one and all before it are without weight, too. Takes exactly one draw.
template <class T> T ChooseByWeight(OrderedMap<T, float> const& weights, Random& rand = Torvick::Rand()) {
    float sum = 0;
    for (auto const& [key, weight] : weights) sum += weight;
    auto rest = static_cast<float>(rand.NextDouble() * sum);

    T const* last = nullptr;
    for (auto const& [key, weight] : weights) {
        if (rest < weight) return key;
        rest -= weight;
        last = &key;
    }
    return last ? *last : T();
}

// Any place in a list of that length but the given one.
inline int ChooseFromListWhileExcluding(int thingToExclude, int listLength) {
    if (listLength < 1) throw OutOfRange("Nothing can be drawn from an empty list.");
    return static_cast<int>((std::int64_t{thingToExclude} + Torvick::Rand().Next(listLength - 1) + 1) % listLength);
}
template <class T>
T ChooseFromListWhileExcluding(std::type_identity_t<T> const& thingToExclude, std::vector<T> const& things) {
    return ListExtensions::PickOne(
        ListExtensions::Filter(things, [&](T const& thing) { return !(thing == thingToExclude); }));
}
// Also removes what is excluded from `things` itself.
template <class T> T ChooseFromListWhileExcluding(std::vector<T> const& thingsToExclude, std::vector<T>& things) {
    std::erase_if(things, [&](T const& thing) { return ListExtensions::Contains(thingsToExclude, thing); });
    return ListExtensions::PickOne(things);
}
// None at all when there aren't enough. Each exclusion takes away one equal element.
template <class T> std::vector<T> ChooseMultipleElementsFromListWhileExcluding(std::vector<T> const& thingsToExclude,
                                                                               std::vector<T> things, int numToChoose) {
    for (T const& excluded : thingsToExclude)
        if (auto const found = std::ranges::find(things, excluded); found != things.end()) things.erase(found);
    if (numToChoose <= 0 || std::ssize(things) < numToChoose) return {};
    return ListExtensions::Pick(things, numToChoose);
}

// Splits a total at random, each key getting `minimum` first as far as the total goes.
template <class T> OrderedMap<T, int> RandomizeQuantities(std::vector<T> keys, int total, int minimum) {
    ListExtensions::Shuffle(keys);
    OrderedMap<T, int> quantities;
    for (T const& key : keys) {
        int const share = std::max(std::min(total, minimum), 0);
        if (share > 0) quantities[key] = share;
        total -= share;
    }
    for (; total > 0 && !keys.empty(); --total)
        ++quantities[ListExtensions::ElementAt(keys, Torvick::Rand().Next(static_cast<int>(keys.size())))];
    return quantities;
}

// By value, negative ones last; the first one again after the last.
template <Named Enum> Enum NextElementInEnum(Enum currentElement) {
    auto const values = ListExtensions::Map(Names<Enum>::entries, [](auto const& entry) { return entry.first; });
    auto const sorted = ListExtensions::OrderedBy(
        values, [](Enum value) { return static_cast<std::make_unsigned_t<std::underlying_type_t<Enum>>>(value); });
    return ListExtensions::HasElementAfter(sorted, currentElement)
               ? ListExtensions::ElementAfter(sorted, currentElement)
               : ListExtensions::First(sorted);
}

template <class T, class... More> std::vector<T> ConcatLists(std::vector<T> first, std::vector<More> const&... more) {
    (first.insert(first.end(), more.begin(), more.end()), ...);
    return first;
}
// "3,10,25" and back. A piece that is no number raises InvalidFormat.
std::string Join(std::string_view separator, std::vector<int> const& numbers);
std::vector<int> SplitToIntArray(char separator, std::string_view text);
}

namespace Model {

// Weights that are kept and drawn from again and again. Unlike `ChooseByWeight`, a draw of exactly 0 takes the first
// item, whatever its weight.
template <class T> class Weights {
public:
    unsigned Count() const { return static_cast<unsigned>(weight.size()); }
    bool Contains(T const& item) const { return weight.contains(item); }
    float Get(T const& item) const { return weight.at(item); }
    void Set(T const& item, float value) {
        float& stored = weight[item];
        totalWeight -= stored;
        stored = value;
        totalWeight += value;
    }
    float TotalWeight() const { return totalWeight; }

    T const& Pick(Random& random) const {
        if (weight.empty()) throw OutOfRange("Cannot pick from empty set");
        double rest = random.NextDouble() * static_cast<double>(totalWeight);
        for (auto const& [item, itsWeight] : weight)
            if ((rest -= static_cast<double>(itsWeight)) <= 0) return item;
        return weight.begin()->first;
    }

private:
    OrderedMap<T, float> weight;
    float totalWeight = 0;
};
}
