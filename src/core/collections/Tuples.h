// Two or three values that belong together for a moment, where a record of their own would say no more.
#pragma once
#include "core/numbers/Numbers.h"

#include <functional>

namespace Utilities {

template <class T1, class T2> struct Pair {
    T1 First;
    T2 Second;

    friend bool operator==(Pair const&, Pair const&) = default;
};
// Lets the types follow from the arguments: Pair(1, 2.5) is a Pair<int, double>. They are taken by
// value, so a string literal is kept as a char const*, not as a std::string.
template <class T1, class T2> Pair(T1, T2) -> Pair<T1, T2>;

template <class T1, class T2, class T3> struct Triplet {
    T1 First;
    T2 Second;
    T3 Third;

    friend bool operator==(Triplet const&, Triplet const&) = default;
};
template <class T1, class T2, class T3> Triplet(T1, T2, T3) -> Triplet<T1, T2, T3>;

namespace Detail {
// The first branch that fits decides, at compile time. bool has to be caught before the last
// branch, which would treat it as a number. Pair(true, "a") becomes "Pair(True, a)".
template <class T> std::string Text(T const& value) {
    if constexpr (std::is_convertible_v<T const&, std::string_view>)
        return std::string(value);
    else if constexpr (std::is_same_v<T, bool>)
        return value ? "True" : "False";
    else if constexpr (std::floating_point<T>)
        return DisplayText(value);
    else
        return NumberText(value);
}
}
template <class T1, class T2> std::string ToString(Pair<T1, T2> const& pair) {
    return "Pair(" + Detail::Text(pair.First) + ", " + Detail::Text(pair.Second) + ")";
}
template <class T1, class T2, class T3> std::string ToString(Triplet<T1, T2, T3> const& triplet) {
    return "Triplet(" + Detail::Text(triplet.First) + ", " + Detail::Text(triplet.Second) + ", " +
           Detail::Text(triplet.Third) + ")";
}
}

template <class T1, class T2> struct std::hash<Utilities::Pair<T1, T2>> {
    std::size_t operator()(Utilities::Pair<T1, T2> const& pair) const {
        // A plain sum, so (1, 2) and (2, 1) share a hash; a hash map then has to tell them apart
        // by ==.
        return std::hash<T1>()(pair.First) + std::hash<T2>()(pair.Second);
    }
};
template <class T1, class T2, class T3> struct std::hash<Utilities::Triplet<T1, T2, T3>> {
    std::size_t operator()(Utilities::Triplet<T1, T2, T3> const& triplet) const {
        // Here the position counts. Where an integer hashes to itself, (1, 2, 3) gives (104 + 1) *
        // 8 + 2 = 842, then 842 * 8 + 3 = 6739, while (2, 1, 3) gives 6795. Overflow just wraps,
        // as the type is unsigned.
        std::size_t const firstTwo = (13 * 8 + std::hash<T1>()(triplet.First)) * 8 + std::hash<T2>()(triplet.Second);
        return firstTwo * 8 + std::hash<T3>()(triplet.Third);
    }
};
