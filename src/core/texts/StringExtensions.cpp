/*
 * Converts texts without keeping any state. Work on single letters decodes UTF-8 into code points
 * first and encodes the result again. `Split` and the two functions for file extensions return
 * views into the caller's text, which must outlive them. Input that can't be read gives an empty
 * or default answer in some functions and raises `InvalidFormat` in others.
 */
#include "core/texts/StringExtensions.h"

#include "core/texts/Utf8.h"
#include "engine/services/Crypto.h"

namespace {

// Works on its own copy, so that calls can be nested as in `Camelize`.
std::string Replaced(std::string text, std::string_view what, std::string_view by) {
    StringExtensions::ReplaceAll(text, what, by);
    return text;
}

std::u32string TitleCase(std::u32string text) {
    // A word is a run of letters and apostrophes; anything else parts words and is kept. "gift
    // BOX" becomes "Gift BOX".
    for (std::size_t start = 0; start < text.size();) {
        std::size_t end = start;
        while (end < text.size() && (Utf8::IsLetter(text[end]) || text[end] == U'\'')) ++end;
        auto const word = std::span(text).subspan(start, end - start);
        bool const allCapitals = word.size() > 1 && std::ranges::all_of(word, Utf8::IsUpper);
        if (!word.empty() && !allCapitals) {
            std::ranges::transform(word, word.begin(), [](char32_t c) { return Utf8::ToLower(c); });
            word[0] = Utf8::ToUpper(word[0]);
        }
        // Steps over the character that ended the word. This also moves the loop on when the word
        // was empty, as between two blanks.
        start = end + 1;
    }
    return text;
}

// The colour names that a text may use.
constexpr std::pair<std::string_view, std::uint32_t> colorNames[]{
    {"red", 0xFF0000FF},       {"cyan", 0x00FFFFFF},    {"blue", 0x0000FFFF},   {"darkblue", 0x0000A0FF},
    {"lightblue", 0xADD8E6FF}, {"purple", 0x800080FF},  {"yellow", 0xFFFF00FF}, {"lime", 0x00FF00FF},
    {"fuchsia", 0xFF00FFFF},   {"white", 0xFFFFFFFF},   {"silver", 0xC0C0C0FF}, {"grey", 0x808080FF},
    {"black", 0x000000FF},     {"orange", 0xFFA500FF},  {"brown", 0xA52A2AFF},  {"maroon", 0x800000FF},
    {"green", 0x008000FF},     {"olive", 0x808000FF},   {"navy", 0x000080FF},   {"teal", 0x008080FF},
    {"aqua", 0x00FFFFFF},      {"magenta", 0xFF00FFFF},
};

// The shift comes before the mask: orange, 0xFFA500FF, shifted by 16 leaves 0xA5, which is 165 /
// 255 or about 0.65.
float Part(std::uint32_t rgba, int shift) { return static_cast<float>(rgba >> shift & 0xFF) / 255; }

// A short form says every digit once.
std::string Doubled(std::string_view digits) {
    std::string text;
    for (char const digit : digits) text.append(2, digit);
    return text;
}
}

std::string StringExtensions::Underscore(std::string_view text, bool lowerCase) {
    std::u32string spelled;
    for (char32_t const character : Utf8::Decode(text)) {
        // Every capital except at the start gets its own underscore, so "HTTPServer" becomes
        // "h_t_t_p_server".
        if (!spelled.empty() && Utf8::IsUpper(character)) spelled += U'_';
        spelled += lowerCase ? Utf8::ToLower(character) : Utf8::ToUpper(character);
    }
    return Utf8::Encode(spelled);
}

std::string StringExtensions::Camelize(std::string_view text) {
    bool const hasCapital = std::ranges::any_of(Utf8::Decode(text), Utf8::IsUpper);
    // "giftBox" has to leave here, since `Capitalize` takes it for one word and would make it
    // "Giftbox".
    if (hasCapital && text.find_first_of(" _") == std::string_view::npos) return std::string(text);
    // The underscores become blanks, so that removing the blanks at the end closes both kinds of
    // gap.
    return Replaced(Capitalize(Replaced(std::string(text), "_", " ")), " ", "");
}

std::string StringExtensions::Capitalize(std::string_view text) { return Utf8::Encode(TitleCase(Utf8::Decode(text))); }

std::string StringExtensions::DecapitalizeFirst(std::string_view text) {
    std::u32string characters = Utf8::Decode(text);
    if (!characters.empty()) characters[0] = Utf8::ToLower(characters[0]);
    return Utf8::Encode(characters);
}

std::string StringExtensions::Color(std::string_view text, std::string_view color) {
    return "<color=" + std::string(color) + ">" + std::string(text) + "</color>";
}

std::string StringExtensions::Bold(std::string_view text) { return "<b>" + std::string(text) + "</b>"; }

Color StringExtensions::ToColor(std::string_view text) {
    for (auto const& [name, rgba] : colorNames)
        if (EqualIgnoringCase(name, text)) return {Part(rgba, 24), Part(rgba, 16), Part(rgba, 8), Part(rgba, 0)};
    // Four digits are spelled out here: "#f80a" becomes "#ff8800aa". That has nine characters, so
    // the second call doesn't come back to this line.
    if (text.size() == 5 && text[0] == '#') return ToColor("#" + Doubled(text.substr(1)));
    return ::Color::Parse(text).value_or(::Color{0, 0, 0, 0});
}

std::string StringExtensions::EncodeToBase64(std::string_view text) { return Crypto::ToBase64(text); }

std::string StringExtensions::DecodeFromBase64(std::string_view text) {
    if (auto decoded = Crypto::FromBase64(text)) return *std::move(decoded);
    throw InvalidFormat("The text is no Base64.");
}

int StringExtensions::ToHexValue(char digit) {
    if (digit >= '0' && digit <= '9') return digit - '0';
    if (digit >= 'a' && digit <= 'f') return digit - 'a' + 10;
    if (digit >= 'A' && digit <= 'F') return digit - 'A' + 10;
    return -1;
}

int StringExtensions::IndexOfFirstNumber(std::string_view text) {
    std::size_t const index = text.find_first_of("0123456789");
    // The position counts characters, not bytes: in "é7" the digit is at 1, though it is the third
    // byte.
    return index == std::string_view::npos ? -1 : Utf8::Length(text.substr(0, index));
}

std::string StringExtensions::RemoveWhiteSpace(std::string text) { return Replaced(std::move(text), "\\s", ""); }

std::string StringExtensions::ShortenFullName(std::string_view fullName) {
    // `Split` gives at least one part even for an empty name, so `parts[0]` exists.
    auto const parts = Split(fullName, ' ');
    // Two blanks in a row make the second part empty, and then only the first name is returned.
    std::string_view const second = parts.size() > 1 ? parts[1] : std::string_view();
    return Com::Tarv::Utilities::TextFormatter::FirstNameLastInitial(parts[0], Utf8::ToUpper(second));
}

bool StringExtensions::EqualIgnoringCase(std::string_view one, std::string_view two) {
    return one == two || Utf8::ToLower(one) == Utf8::ToLower(two);
}

// Empty parts are kept: "a,,b" gives three and an empty text gives one. The separator must not be
// empty, since it would be found at 0 each time and the loop would never end.
std::vector<std::string_view> StringExtensions::Split(std::string_view text, std::string_view separator) {
    std::vector<std::string_view> parts;
    while (true) {
        std::size_t const end = text.find(separator);
        // Without another separator `end` is `npos`, and `substr` takes all the rest as the last
        // part.
        parts.push_back(text.substr(0, end));
        if (end == std::string_view::npos) return parts;
        text.remove_prefix(end + separator.size());
    }
}

std::optional<bool> StringExtensions::ReadBool(std::string_view text) {
    text = Trimmed(text);
    if (EqualIgnoringCase(text, "true")) return true;
    if (EqualIgnoringCase(text, "false")) return false;
    return std::nullopt;
}

std::string_view Tarv::Core::Extensions::StringExtensions::RemoveFileExtension(std::string_view text) {
    // Without a point `rfind` gives `npos` and the whole text stays.
    return text.substr(0, text.rfind('.'));
}

std::string_view Tarv::Core::Extensions::StringExtensions::GetFileExtension(std::string_view text) {
    // Begins where the other function stops, so both results joined give the text again; without a
    // point this one is empty.
    return text.substr(RemoveFileExtension(text).size());
}

Color Tarv::Core::Extensions::StringExtensions::ColorFromHexString(std::string_view text) {
    std::string argb = Replaced(std::string(text), "#", "");
    // Up to four digits is the short form with one digit for each part, otherwise each part has
    // two.
    std::size_t const length = argb.size() <= 4 ? 1 : 2; // of each part
    // A colour without alpha gets full alpha in front: "#F80" becomes "FF80", which is read as red
    // 1, green 0x88 / 255, blue 0 and alpha 1.
    if (argb.size() == 3 * length) argb.insert(0, length, 'F');
    // A wrong length gives clear black, while a wrong digit raises an exception in
    // `ColorComponentFrom`.
    if (argb.size() != 4 * length) return {0, 0, 0, 0};
    auto const part = [&](std::size_t number) { return ColorComponentFrom(argb, number * length, length); };
    // Alpha is part 0 of the text but the last value of a `Color`.
    return {part(1), part(2), part(3), part(0)};
}

float Tarv::Core::Extensions::StringExtensions::ColorComponentFrom(std::string_view text, std::size_t start,
                                                                   std::size_t length) {
    // A `start` beyond the end of the text makes `substr` throw `std::out_of_range`.
    std::string digits(text.substr(start, length));
    // "8" becomes "88", which is 136 / 255 or about 0.53; "F" becomes "FF", so one digit reaches
    // the full 1.
    if (length != 2) digits += digits;
    std::uint32_t value = 0;
    auto const [end, error] = std::from_chars(digits.data(), digits.data() + digits.size(), value, 16);
    // `from_chars` stops quietly at the first character that is no digit. For "1G" it reports no
    // error, and only the comparison of `end` shows that something was left.
    if (error != std::errc{} || end != digits.data() + digits.size())
        throw InvalidFormat("\"" + std::string(text) + "\" is no colour.");
    return static_cast<float>(value) / 255;
}

std::string Com::Tarv::Utilities::TextFormatter::FirstNameLastInitial(std::string_view firstName,
                                                                      std::string_view lastName) {
    if (firstName.empty() || lastName.empty()) return std::string(firstName);
    // Decoded before it is cut, so that an initial such as "É" isn't split between its bytes.
    return std::string(firstName) + " " + Utf8::Encode(Utf8::Decode(lastName).substr(0, 1));
}
