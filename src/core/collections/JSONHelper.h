// JSON from places that can't be trusted to keep their types: what should be a number may come as a text. New code
// reads records with engine/values/JsonRecords.h.
#pragma once
#include "engine/values/Json.h"

#include <optional>
#include <string>
#include <string_view>

namespace Tarv::Core {

namespace JSONHelper {

// Null, and a warning, for what is no JSON; null alone for less than two characters.
Json Parse(std::string_view jsonString);
std::string ToJson(Json const& value, JsonStyle formatting = JsonStyle::Compact);
// A value as plain text: 5, True, or a text without its quotes.
std::string TextOf(Json const& value);
}

// A member that is missing or null gives the fallback.
namespace Extensions::DictionaryExtensions {

bool IsKeyValid(Json const& dict, std::string_view key);
bool ContainsKeyAndValueNotNull(Json const& dict, std::string_view key);

std::string AsString(Json const& dict, std::string_view key, std::string_view fallback = "");
// What is no number gives 0 and a warning; a number that is too large stops at the end of the range.
int AsInt(Json const& dict, std::string_view key, int fallback = 0);
// What is no number gives none and a warning.
std::optional<int> AsNullableInt(Json const& dict, std::string_view key, std::optional<int> fallback = {});
// "true" in any case, or 1.
bool AsBool(Json const& dict, std::string_view key, bool fallback = false);
// What is no number raises InvalidFormat.
float AsFloat(Json const& dict, std::string_view key, float fallback = 0);
// Null when the member is something else.
Json AsList(Json const& dict, std::string_view key);
Json AsDictionary(Json const& dict, std::string_view key);
}
}
