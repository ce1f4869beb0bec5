// Numbers as texts and texts as numbers, the same on every device: the language of the process never matters. And the
// few conversions that must not go wrong quietly.
#pragma once
#include "core/Failures.h"

#include <charconv>
#include <cmath>
#include <concepts>
#include <cstdint>
#include <limits>
#include <optional>
#include <string>
#include <string_view>

template <class T>
concept Number = (std::integral<T> && !std::same_as<T, bool>) || std::floating_point<T>;

// The number that a whole text says; none for anything else. Blanks around it and a leading plus are allowed.
template <Number T> std::optional<T> ReadNumber(std::string_view text);

// The same, but an unreadable text raises InvalidFormat and a number that doesn't fit Overflow.
template <Number T> T ParseNumber(std::string_view text);

// The shortest text that reads back as the same number.
template <Number T> std::string NumberText(T number);

// A number as players and stored records see it: 7 digits of a float, 15 of a double.
std::string DisplayText(float number);
std::string DisplayText(double number);

// The same number with so many digits before the point at least: "7" becomes "07".
std::string WithZeros(std::string number, std::size_t wholeDigits);

// The same number without the commas that part its thousands: "1,000.5" becomes "1000.5".
std::string WithoutGroups(std::string_view number);

// A text without the blanks at its ends.
std::string_view Trimmed(std::string_view text);

// Halves go to the even neighbour: 2.5 becomes 2, 3.5 becomes 4.
inline float RoundHalfToEven(float value) { return std::nearbyintf(value); }
inline double RoundHalfToEven(double value) { return std::nearbyint(value); }

// Cuts the fraction off. What lies outside stops at the ends of the range, and what is no number becomes 0.
template <std::integral To, std::floating_point From> constexpr To ToInteger(From value) {
    constexpr From low = static_cast<From>(std::numeric_limits<To>::min());
    constexpr From high = static_cast<From>(std::numeric_limits<To>::max()); // rounds up for wide types, hence >=
    if (value != value) return 0;
    if (value <= low) return std::numeric_limits<To>::min();
    if (value >= high) return std::numeric_limits<To>::max();
    return static_cast<To>(value);
}

// The nearest whole number: halves go to the even neighbour, and what lies outside stops at the ends of the range.
template <std::floating_point From> int RoundToInt(From value) { return ToInteger<int>(RoundHalfToEven(value)); }

// Amounts are computed wide and stop at the ends of the narrow range; they never wrap.
template <std::integral To, std::integral From> constexpr To Clamped(From value) {
    if (std::cmp_less(value, std::numeric_limits<To>::min())) return std::numeric_limits<To>::min();
    if (std::cmp_greater(value, std::numeric_limits<To>::max())) return std::numeric_limits<To>::max();
    return static_cast<To>(value);
}

namespace Numbers::Detail {

template <Number T> std::errc ReadBare(std::string_view text, T& number) {
    auto const [end, error] = std::from_chars(text.data(), text.data() + text.size(), number);
    if (error == std::errc{} && end != text.data() + text.size()) return std::errc::invalid_argument;
    return error;
}

template <Number T> std::errc Read(std::string_view text, T& number) {
    if (ReadBare(text, number) == std::errc{}) return {}; // nearly always
    text = Trimmed(text);
    if (text.size() > 1 && text[0] == '+' && text[1] != '-') text.remove_prefix(1);
    return ReadBare(text, number);
}
}

template <Number T> std::optional<T> ReadNumber(std::string_view text) {
    T number{};
    if (Numbers::Detail::Read(text, number) != std::errc{}) return std::nullopt;
    return number;
}

template <Number T> T ParseNumber(std::string_view text) {
    T number{};
    std::errc const error = Numbers::Detail::Read(text, number);
    if (error == std::errc::result_out_of_range) throw Overflow("The number is too large: " + std::string(text));
    if (error != std::errc{}) throw InvalidFormat("Not a number: \"" + std::string(text) + "\"");
    return number;
}

template <Number T> std::string NumberText(T number) {
    char buffer[64];
    return {buffer, std::to_chars(buffer, buffer + sizeof buffer, number).ptr};
}
