// Records in answers of services.
#pragma once
#include "engine/values/JsonRecords.h"

#include <optional>

namespace JsonPayload {

// None for whatever can't be read as such a record.
template <class T> std::optional<T> Parse(std::string_view json) {
    try {
        return FromJson<T>(Json::Parse(json));
    } catch (JsonError const&) {
        return std::nullopt;
    }
}

// What a service that speaks JSON may answer. A page of a proxy or a hotel's network is neither.
bool IsEmptyOrJson(std::string_view body);

void LogUnreadableAnswer(std::string_view service, JsonError const& error);

// The same for what a service says: an answer that makes no sense stands in the log.
template <class T> std::optional<T> ParseAnswer(std::string_view service, std::string_view json) {
    try {
        return FromJson<T>(Json::Parse(json));
    } catch (JsonError const& error) {
        LogUnreadableAnswer(service, error);
        return std::nullopt;
    }
}
}

// The same for records whose writer is to be trusted: what can't be read raises a JsonError.
namespace JsonSerializable {

template <class T> T DeserializeFrom(std::string_view data) { return FromJson<T>(Json::Parse(data)); }
template <class T> std::string Serialize(T const& record) { return ToJson(record).Write(); }
}

namespace JsonFloatExporterOverride {

// JSON has no word for what is no number, so 1 is written in its place. From now on that is reported, too.
void Register();
}
