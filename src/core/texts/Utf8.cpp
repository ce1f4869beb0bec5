/*
 * Turns UTF-8 into whole characters and back, and builds the changes of case on that. The versions
 * for texts decode, change each character with the version for single ones, and encode again.
 * Those ask the C library, through one locale object that they share.
 */
#include "core/texts/Utf8.h"

#include "engine/text/Shaping.h"

#include <clocale>
#include <cwctype>

namespace {

// Created at the first call and kept until the program ends, so callers must not free it.
locale_t Alphabets() {
    static locale_t const alphabets = newlocale(LC_CTYPE_MASK, "C.UTF-8", nullptr);
    return alphabets;
}
}

std::u32string Utf8::Decode(std::string_view text) {
    std::u32string characters;
    characters.reserve(text.size());
    // `Next` moves `at` forward itself, which is why the loop has no step of its own.
    for (std::size_t at = 0; at < text.size();) characters += Shaping::Next(text, at);
    return characters;
}

std::string Utf8::Encode(std::u32string_view characters) {
    std::string text;
    for (char32_t const c : characters) {
        // Appends six bits as a following byte. U+00E9 gives 0xC0 | 3 = 0xC3, then 0x80 | 0x29 =
        // 0xA9.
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
    for (std::size_t at = 0; at < text.size();) length += Shaping::Next(text, at) < 0x10000 ? 1 : 2;
    return length;
}

char32_t Utf8::ToUpper(char32_t c) { return towupper_l(static_cast<wint_t>(c), Alphabets()); }
char32_t Utf8::ToLower(char32_t c) { return towlower_l(static_cast<wint_t>(c), Alphabets()); }
bool Utf8::IsUpper(char32_t c) { return iswupper_l(static_cast<wint_t>(c), Alphabets()); }
bool Utf8::IsLetter(char32_t c) { return iswalpha_l(static_cast<wint_t>(c), Alphabets()); }

std::string Utf8::ToUpper(std::string_view text) {
    std::u32string letters;
    // One letter becomes two here, so the result is built anew, while `ToLower` can overwrite in
    // place.
    for (char32_t const c : Decode(text)) letters += c == U'ß' ? U"SS" : std::u32string(1, ToUpper(c));
    return Encode(letters);
}
std::string Utf8::ToLower(std::string_view text) {
    std::u32string letters = Decode(text);
    for (char32_t& letter : letters) letter = ToLower(letter);
    return Encode(letters);
}
