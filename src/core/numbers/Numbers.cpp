/*
 * Writes floating-point numbers as text and reshapes texts that hold numbers, without any state.
 * Both DisplayText forms go through WithDigits, and Trimmed serves the readers in the header when
 * a first attempt at a text fails.
 */
#include "core/numbers/Numbers.h"

namespace {

// The general format turns to an exponent when the digits don't reach: 12345678 as a float gives
// "1.234568E+07". Zero is answered early so that a negative zero shows no sign.
template <std::floating_point T> std::string WithDigits(T number, int digits) {
    if (std::isnan(number)) return "NaN";
    if (std::isinf(number)) return number < 0 ? "-Infinity" : "Infinity";
    if (number == 0) return "0";
    char buffer[64];
    std::string text(buffer,
                     std::to_chars(buffer, buffer + sizeof buffer, number, std::chars_format::general, digits).ptr);
    if (std::size_t const exponent = text.find('e'); exponent != std::string::npos) text[exponent] = 'E';
    return text;
}
}

std::string DisplayText(float number) { return WithDigits(number, 7); }
std::string DisplayText(double number) { return WithDigits(number, 15); }

// Zeros go in behind the minus sign: "-7.5" with two digits becomes "-07.5".
std::string WithZeros(std::string number, std::size_t wholeDigits) {
    std::size_t const first = number.starts_with('-') ? 1 : 0;
    std::size_t const whole = std::min(number.find('.'), number.size()) - first;
    return whole < wholeDigits ? number.insert(first, wholeDigits - whole, '0') : number;
}

std::string WithoutGroups(std::string_view number) {
    std::size_t const start = std::min(number.find_first_of("0123456789"), number.size());
    // Commas are removed only between the first digit and the point or exponent. The max keeps the
    // length from going below zero when an "e" or a point stands before the first digit.
    std::size_t const end = std::max(start, std::min(number.find_first_of(".eE"), number.size()));
    std::string whole(number.substr(start, end - start));
    std::erase(whole, ',');
    return std::string(number.substr(0, start)) + whole + std::string(number.substr(end));
}

// The result points into the caller's text and must not outlive it.
std::string_view Trimmed(std::string_view text) {
    constexpr std::string_view blanks = " \t\n\v\f\r";
    std::size_t const start = text.find_first_not_of(blanks);
    // For a text of blanks alone, substr would throw on a start of npos.
    if (start == std::string_view::npos) return {};
    return text.substr(start, text.find_last_not_of(blanks) - start + 1);
}
