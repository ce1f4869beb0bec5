// Texts are UTF-8; these work on whole characters. Broken bytes read as the replacement character.
#pragma once
#include <string>
#include <string_view>

namespace Utf8 {

std::u32string Decode(std::string_view text);
std::string Encode(std::u32string_view characters);

// How long services count a text to be: characters outside the first 65536, such as emoji, count twice.
int Length(std::string_view text);

// In every alphabet, whatever the language of the process.
std::string ToUpper(std::string_view text);
std::string ToLower(std::string_view text);
char32_t ToUpper(char32_t character);
char32_t ToLower(char32_t character);
bool IsUpper(char32_t character);
bool IsLetter(char32_t character);
}
