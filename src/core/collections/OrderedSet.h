// A handful of things without duplicates, always in order: the offers that are on, the best one first. What the order
// puts neither before nor behind each other counts as the same thing.
#pragma once
#include "core/Failures.h"
#include "core/collections/GenericComparer.h"

#include <algorithm>
#include <vector>

namespace Utilities {

template <class T, class Less = std::function<bool(T const&, T const&)>> class OrderedSet {
public:
    explicit OrderedSet(Less order)
        : less(std::move(order)) {}

    int Count() const { return static_cast<int>(list.size()); }
    T const& operator[](int index) const {
        if (index < 0 || index >= Count()) throw OutOfRange("The set has no element at that place.");
        return list[static_cast<std::size_t>(index)];
    }
    bool Contains(T const& item) const { return std::binary_search(list.begin(), list.end(), item, less); }

    // The one that is there already stays.
    void Add(T item) {
        auto const place = std::lower_bound(list.begin(), list.end(), item, less);
        if (place == list.end() || less(item, *place)) list.insert(place, std::move(item));
    }
    void Remove(T const& item) {
        auto const [first, last] = std::equal_range(list.begin(), list.end(), item, less);
        list.erase(first, last);
    }
    // The one in front; the type's default when the set is empty.
    T PopMax() {
        if (list.empty()) return T();
        T first = std::move(list.front());
        list.erase(list.begin());
        return first;
    }
    void Clear() { list.clear(); }

    auto begin() const { return list.begin(); }
    auto end() const { return list.end(); }
    std::vector<T> const& GetList() const { return list; }
    std::vector<T> GetListCopy() const { return list; }

private:
    std::vector<T> list;
    Less less;
};
}
