// What the game does with texts: names in other spellings, tags, colours and enumerations out of data.
#pragma once
#include "core/numbers/Numbers.h"
#include "engine/values/Color.h"
#include "engine/values/Describe.h"

#include <optional>
#include <string>
#include <string_view>
#include <type_traits>

namespace StringExtensions {

inline bool HasContent(std::string_view text) { return !text.empty(); }
inline bool HasContent(std::optional<std::string> const& text) { return text && !text->empty(); }
inline bool IsEmpty(std::string_view text) { return text.empty(); }
inline bool HasFormatPlaceholder(std::string_view text) { return text.find("{0}") != std::string_view::npos; }

// PlayerGoalHelper becomes player_goal_helper.
std::string Underscore(std::string_view text, bool lowerCase = true);
// gift_box becomes GiftBox; what has capitals and no gaps stays.
std::string Camelize(std::string_view text);
// Every Word Begins Like This; a word in CAPITALS stays.
std::string Capitalize(std::string_view text);
std::string DecapitalizeFirst(std::string_view text);

std::string Color(std::string_view text, std::string_view color);
std::string Bold(std::string_view text);
// "#" with 3, 4, 6 or 8 digits, alpha last, or a name such as "red". Clear black for anything else.
::Color ToColor(std::string_view text);

// Broken Base64 raises InvalidFormat.
std::string EncodeToBase64(std::string_view text);
std::string DecodeFromBase64(std::string_view text);

// -1 for what is no hexadecimal digit, and for a text without digits.
int ToHexValue(char digit);
int IndexOfFirstNumber(std::string_view text);

// Puts one text in the place of another, wherever that one stands.
template <class Letter> void ReplaceAll(std::basic_string<Letter>& text,
                                        std::type_identity_t<std::basic_string_view<Letter>> what,
                                        std::type_identity_t<std::basic_string_view<Letter>> by) {
    for (auto at = text.find(what); at != text.npos; at = text.find(what, at + by.size()))
        text.replace(at, what.size(), by);
}

// Takes out every "\s", the two letters.
std::string RemoveWhiteSpace(std::string text);
// "Anna Maria Berg" becomes "Anna M".
std::string ShortenFullName(std::string_view fullName);

bool EqualIgnoringCase(std::string_view one, std::string_view two);
std::vector<std::string_view> Split(std::string_view text, std::string_view separator);
inline std::vector<std::string_view> Split(std::string_view text, char separator) {
    return Split(text, std::string_view(&separator, 1));
}

// "True" or "False" in any case, with blanks around it or not.
std::optional<bool> ReadBool(std::string_view text);

// By name in any case, or by number; several names joined by commas are flags. The zero value for anything else.
template <Named Enum> Enum ParseEnum(std::string_view text) {
    using Number = std::underlying_type_t<Enum>;
    if (auto const number = ReadNumber<Number>(text)) return static_cast<Enum>(*number);
    Number flags = 0;
    for (std::string_view const part : Split(text, ',')) {
        std::string_view const wanted = Trimmed(part);
        auto const* const end = std::end(Names<Enum>::entries);
        auto const* const found = std::find_if(std::begin(Names<Enum>::entries), end, [&](auto const& entry) {
            return EqualIgnoringCase(entry.second, wanted);
        });
        if (found == end) return Enum{};
        flags |= static_cast<Number>(found->first);
    }
    return static_cast<Enum>(flags);
}
}

namespace Com::Tarv::Extensions::StringExtensions {

using ::StringExtensions::IsEmpty;
using ::StringExtensions::Underscore;
}

namespace Tarv::Core::Extensions::StringExtensions {

// "a.b.png" without ".png", and ".png" alone.
std::string_view RemoveFileExtension(std::string_view text);
std::string_view GetFileExtension(std::string_view text);

// Here alpha comes first: "#ARGB" and "#AARRGGBB". A digit that is none raises InvalidFormat.
Color ColorFromHexString(std::string_view text);
// One part of such a colour, from 0 to 1. A single digit counts twice.
float ColorComponentFrom(std::string_view text, std::size_t start, std::size_t length);
}

namespace Com::Tarv::Utilities::TextFormatter {

// "Ada L"
std::string FirstNameLastInitial(std::string_view firstName, std::string_view lastName);
}
