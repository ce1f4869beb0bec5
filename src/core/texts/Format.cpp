/*
 * Copies a text piece by piece and puts values where the placeholders stand. `Format` finds the
 * braces, `Filled` takes a placeholder apart, `FormatValue::Text` and `Written` turn the value
 * into text, and `Padded` widens it. Inserted values aren't searched again, so braces inside them
 * stay as they are.
 */
#include "core/texts/Format.h"

#include "core/diagnostics/Log.h"
#include "core/texts/Utf8.h"

namespace {

// Decimals beyond these tell a player nothing.
constexpr int mostDecimals = 15;

std::string WithCommas(std::string digits) {
    std::size_t const first = digits.starts_with('-') ? 1 : 0;
    // Walks left from the point, or from the end when there is none, while more than three digits
    // remain: "-1234.5" starts at 5, gets its comma at 2 and becomes "-1,234.5".
    for (std::size_t place = std::min(digits.find('.'), digits.size()); place > first + 3;)
        digits.insert(place -= 3, ",");
    return digits;
}

template <class T> std::string Fixed(T number, int decimals) {
    if constexpr (std::integral<T>) {
        // Whole numbers get their decimals as text and never pass through a floating type, which
        // couldn't hold every 64-bit value.
        return NumberText(number) + (decimals > 0 ? "." + std::string(static_cast<std::size_t>(decimals), '0') : "");
    } else {
        // The largest double has 309 digits before the point; with sign, point and 15 decimals
        // that is 326 characters, so callers must keep `decimals` within `mostDecimals`.
        std::array<char, 400> digits;
        auto const end =
            std::to_chars(digits.data(), digits.data() + digits.size(), number, std::chars_format::fixed, decimals);
        return {digits.data(), end.ptr};
    }
}

template <class T> std::string Plain(T number) {
    if constexpr (std::integral<T>)
        return NumberText(number);
    else
        return DisplayText(number);
}

// "n2", "f1", "d2", or a pattern of zeros such as "00" and "0.0".
template <class T> std::string Written(T number, std::string_view form) {
    if (form.empty()) return Plain(number);
    if (form.find_first_not_of("0.") == std::string_view::npos) {
        // "0.0" has its point at 1 and one decimal. "00" has none, so `point` becomes 2, the count
        // of zeros, and there are no decimals.
        auto const point = std::min(form.find('.'), form.size());
        auto const decimals = static_cast<int>(form.size() - std::min(point + 1, form.size()));
        return WithZeros(Fixed(number, std::min(decimals, mostDecimals)), point);
    }
    auto const count = ReadNumber<int>(form.substr(1));
    // "n20" is cut to 15 digits; without a readable number after the letter it is two.
    int const digits = std::clamp(count.value_or(2), 0, mostDecimals);
    switch (Utf8::ToLower(static_cast<char32_t>(form[0]))) {
    case U'n': return WithCommas(Fixed(number, digits));
    case U'f': return Fixed(number, digits);
    // A fraction is rounded to a whole number first, so 2.6 is written as 3.
    case U'd': return WithZeros(Fixed(number, 0), count ? static_cast<std::size_t>(digits) : 1);
    }
    Com::Tarv::Utilities::Log::Exception("Format", "There is no number format \"" + std::string(form) + "\"");
    return Plain(number);
}

std::string Padded(std::string text, int width) {
    // Counts characters, not bytes, so that accented letters don't make the column narrower.
    std::size_t const length = Utf8::Decode(text).size(), wanted = static_cast<std::size_t>(std::abs(width));
    if (length >= wanted) return text;
    return text.insert(width < 0 ? text.size() : 0, wanted - length, ' ');
}

// What stands between the braces: a number, and perhaps ",width" and ":form".
std::optional<std::string> Filled(std::string_view placeholder, FormatValues const& values) {
    constexpr int widest = 1000;
    // The form is cut off before the comma is looked for: "0,5:n0" gives index 0, width 5 and form
    // "n0". Without a colon or comma, `min` moves the cut to the end and that part is empty.
    auto const colon = std::min(placeholder.find(':'), placeholder.size());
    auto const form = placeholder.substr(std::min(colon + 1, placeholder.size()));
    auto const place = placeholder.substr(0, colon);
    auto const comma = std::min(place.find(','), place.size());
    auto const index = ReadNumber<std::size_t>(place.substr(0, comma));
    auto const width = comma < place.size() ? ReadNumber<int>(place.substr(comma + 1)) : 0;
    // No result makes `Format` leave the placeholder as it stands. The limit also bounds how many
    // blanks a text can ask for.
    if (!index || *index >= values.size() || !width || std::abs(*width) > widest) return std::nullopt;
    return Padded(values[*index].Text(form), *width);
}
}

std::string FormatValue::Text(std::string_view form) const {
    return std::visit(
        [&](auto const& held) -> std::string {
            // Texts ignore the form; only numbers use it.
            if constexpr (std::is_same_v<std::decay_t<decltype(held)>, std::string>)
                return held;
            else
                return Written(held, form);
        },
        value);
}

std::string Format(std::string_view text, FormatValues const& values) {
    std::string result;
    while (!text.empty()) {
        auto const brace = std::min(text.find_first_of("{}"), text.size());
        result += text.substr(0, brace);
        text.remove_prefix(brace);
        if (text.empty()) break;

        auto const end = text.find('}');
        // Doubled braces are tested before placeholders, so "{{0}}" comes out as "{0}" and isn't
        // filled.
        if (text.size() > 1 && text[1] == text[0]) {
            result += text[0];
            text.remove_prefix(2);
        } else if (auto const filled = text[0] == '{' && end != std::string_view::npos
                                           ? Filled(text.substr(1, end - 1), values)
                                           : std::nullopt) {
            result += *filled;
            text.remove_prefix(end + 1);
        } else {
            // Only the brace is copied and the search goes on behind it, so a later placeholder is
            // still filled.
            result += text[0];
            text.remove_prefix(1);
        }
    }
    return result;
}
