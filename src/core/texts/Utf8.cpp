#include "core/texts/Utf8.h"

#include <clocale>
#include <cwctype>

namespace {

constexpr char32_t replacement = 0xFFFD;

locale_t Alphabets() {
    static locale_t const alphabets = newlocale(LC_CTYPE_MASK, "C.UTF-8", nullptr);
    return alphabets;
}

// How many bytes a character with this first byte has; 0 when none begins with it.
std::size_t BytesOf(unsigned char first) {
    if (first < 0x80) return 1;
    if (first < 0xC2 || first > 0xF4) return 0;
    return first < 0xE0 ? 2 : first < 0xF0 ? 3 : 4;
}

char32_t Take(std::string_view& text) {
    auto const first = static_cast<unsigned char>(text[0]);
    std::size_t const length = BytesOf(first);
    char32_t character = length < 2 ? first : first & (0xFFu >> (length + 1));
    std::size_t taken = 1;
    for (; taken < length && taken < text.size() && (text[taken] & 0xC0) == 0x80; ++taken)
        character = character << 6 | (text[taken] & 0x3Fu);
    text.remove_prefix(taken);

    constexpr char32_t least[]{0, 0, 0x80, 0x800, 0x10000};
    bool const surrogate = character >= 0xD800 && character < 0xE000;
    return taken != length || character < least[length] || surrogate || character > 0x10FFFF ? replacement : character;
}

template <class Change> std::string Changed(std::string_view text, Change change) {
    std::u32string characters = Utf8::Decode(text);
    for (char32_t& character : characters) character = change(character);
    return Utf8::Encode(characters);
}
}

std::u32string Utf8::Decode(std::string_view text) {
    std::u32string characters;
    characters.reserve(text.size());
    while (!text.empty()) characters += Take(text);
    return characters;
}

std::string Utf8::Encode(std::u32string_view characters) {
    std::string text;
    for (char32_t const c : characters) {
        auto const rest = [&](int shift) { text += static_cast<char>(0x80 | (c >> shift & 0x3F)); };
        if (c < 0x80)
            text += static_cast<char>(c);
        else if (c < 0x800)
            text += static_cast<char>(0xC0 | c >> 6), rest(0);
        else if (c < 0x10000)
            text += static_cast<char>(0xE0 | c >> 12), rest(6), rest(0);
        else
            text += static_cast<char>(0xF0 | c >> 18), rest(12), rest(6), rest(0);
    }
    return text;
}

int Utf8::Length(std::string_view text) {
    int length = 0;
    while (!text.empty()) length += Take(text) < 0x10000 ? 1 : 2;
    return length;
}

char32_t Utf8::ToUpper(char32_t c) { return towupper_l(static_cast<wint_t>(c), Alphabets()); }
char32_t Utf8::ToLower(char32_t c) { return towlower_l(static_cast<wint_t>(c), Alphabets()); }
bool Utf8::IsUpper(char32_t c) { return iswupper_l(static_cast<wint_t>(c), Alphabets()); }
bool Utf8::IsLetter(char32_t c) { return iswalpha_l(static_cast<wint_t>(c), Alphabets()); }

std::string Utf8::ToUpper(std::string_view text) {
    return Changed(text, [](char32_t c) { return ToUpper(c); });
}
std::string Utf8::ToLower(std::string_view text) {
    return Changed(text, [](char32_t c) { return ToLower(c); });
}
