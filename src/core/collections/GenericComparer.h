// Sorts things by one of their properties:
//
//     Sorted(stages, GenericComparer::Ascending([](auto const& stage) { return stage->UnlockLevel; }))
#pragma once
#include <cmath>
#include <concepts>
#include <functional>
#include <utility>

// The order of the values themselves; what is no number comes before every number.
struct NaturalOrder {
    template <class T> bool operator()(T const& a, T const& b) const {
        if constexpr (std::floating_point<T>)
            if (std::isnan(a) || std::isnan(b)) return std::isnan(a) && !std::isnan(b);
        return a < b;
    }
};

template <class GetProperty, class Less = NaturalOrder> class PropertyOrder {
public:
    PropertyOrder(GetProperty property, bool upwards, Less less)
        : getProp(std::move(property))
        , ascending(upwards)
        , propertyLess(std::move(less)) {}

    // Negative when `a` comes first, 0 when neither does.
    template <class T> int Compare(T const& a, T const& b) const {
        auto const& x = std::invoke(getProp, ascending ? a : b);
        auto const& y = std::invoke(getProp, ascending ? b : a);
        return propertyLess(x, y) ? -1 : propertyLess(y, x) ? 1 : 0;
    }
    template <class T> bool operator()(T const& a, T const& b) const { return Compare(a, b) < 0; }

private:
    GetProperty getProp;
    bool ascending;
    Less propertyLess;
};

namespace GenericComparer {

template <class GetProperty, class Less = NaturalOrder> auto Ascending(GetProperty getProp, Less propertyLess = {}) {
    return PropertyOrder(std::move(getProp), true, std::move(propertyLess));
}
template <class GetProperty, class Less = NaturalOrder> auto Descending(GetProperty getProp, Less propertyLess = {}) {
    return PropertyOrder(std::move(getProp), false, std::move(propertyLess));
}
}
