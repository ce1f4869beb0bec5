// The values of enumerations as texts: their own names, and through them the words of the player's language. Each
// feature has its `EnumExtensions::DisplayString` beside the enumeration.
#pragma once
#include "core/numbers/Numbers.h"
#include "core/texts/Language.h"
#include "core/texts/Utf8.h"
#include "engine/values/Describe.h"

namespace EnumExtensions {

// As it was declared; a value without a name gives its number.
template <Named Enum> std::string MemberName(Enum value) {
    std::string_view const name = NameOf(value);
    return name.empty() ? NumberText(static_cast<std::underlying_type_t<Enum>>(value)) : std::string(name);
}
}
