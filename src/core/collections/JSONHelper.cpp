/*
 * Reads JSON whose members may have an unexpected type. The readers first ask IsKeyValid and
 * answer a missing or null member with the fallback or an empty container. The readers of single
 * values then go through TextOf and parse its text, so that 5 and "5" give the same number.
 */
#include "core/collections/JSONHelper.h"

#include "core/diagnostics/Log.h"
#include "core/numbers/Numbers.h"
#include "core/texts/StringExtensions.h"

using namespace Tarv::Core;

namespace {

void WarnOf(std::string_view key) { ::Log::Warning("Error parsing data: " + std::string(key)); }
}

Json JSONHelper::Parse(std::string_view jsonString) {
    if (jsonString.size() < 2) return {};
    try {
        return Json::Parse(jsonString);
    } catch (JsonError const& error) {
        TarvLogger::LogWarning(std::string("Invalid JSON:") + error.what());
        return {};
    }
}

std::string JSONHelper::ToJson(Json const& value, JsonStyle formatting) { return value.Write(formatting); }

std::string JSONHelper::TextOf(Json const& value) {
    if (value.IsText()) return value.AsText();
    if (value.Type() == Json::Kind::Bool) return value.AsBool() ? "True" : "False";
    return value.Write();
}

namespace Tarv::Core::Extensions::DictionaryExtensions {

using JSONHelper::TextOf;

bool ContainsKeyAndValueNotNull(Json const& dict, std::string_view key) {
    return dict.IsObject() && !dict[key].IsNull();
}

bool IsKeyValid(Json const& dict, std::string_view key) {
    // This only warns; the answer is false anyway, since null is no object.
    if (dict.IsNull()) ::Log::Warning("Warning null dictionary when looking up key: " + std::string(key));
    return ContainsKeyAndValueNotNull(dict, key);
}

std::string AsString(Json const& dict, std::string_view key, std::string_view fallback) {
    return IsKeyValid(dict, key) ? TextOf(dict[key]) : std::string(fallback);
}

int AsInt(Json const& dict, std::string_view key, int fallback) {
    if (!IsKeyValid(dict, key)) return fallback;
    // Read with 64 bits, so that 3000000000 can still be clamped to 2147483647.
    auto const number = ReadNumber<std::int64_t>(TextOf(dict[key]));
    if (!number) WarnOf(key);
    return Clamped<int>(number.value_or(0));
}

std::optional<int> AsNullableInt(Json const& dict, std::string_view key, std::optional<int> fallback) {
    if (!IsKeyValid(dict, key)) return fallback;
    auto const number = ReadNumber<int>(TextOf(dict[key]));
    if (!number) WarnOf(key);
    return number;
}

bool AsBool(Json const& dict, std::string_view key, bool fallback) {
    if (!IsKeyValid(dict, key)) return fallback;
    auto const word = ::StringExtensions::ReadBool(TextOf(dict[key]));
    // When ReadBool finds no word, the member is read as a number: 1 is true, 7 is false, and
    // unreadable text becomes 0 and so false, whatever the fallback.
    return word ? *word : AsInt(dict, key, -1) == 1;
}

float AsFloat(Json const& dict, std::string_view key, float fallback) {
    return IsKeyValid(dict, key) ? ParseNumber<float>(TextOf(dict[key])) : fallback;
}

Json AsList(Json const& dict, std::string_view key) {
    if (!IsKeyValid(dict, key)) return Json::Array();
    // An empty array stands for a missing or null member, null for one of another kind, so a
    // caller can tell the two apart.
    return dict[key].IsArray() ? dict[key] : Json();
}

Json AsDictionary(Json const& dict, std::string_view key) {
    if (!IsKeyValid(dict, key)) return Json::Object();
    return dict[key].IsObject() ? dict[key] : Json();
}
}
