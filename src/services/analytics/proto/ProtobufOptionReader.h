// Which event a payload is the data of. The options of its schema file say so; a simple event says it itself, and so
// may a payload with the field "ondex_event_name".
#pragma once
#include <google/protobuf/message.h>
#include <variant>

namespace Com::Tarv::Ondex::ProtobufOptionReader {

bool IsSimpleEvent(google::protobuf::Message const& message);
std::string GetEventType(google::protobuf::Message const& message);
// Raises InvalidOperation for a payload that has neither the option nor the field.
std::string GetEventName(google::protobuf::Message const& message);
void SetDynamicOndexEventName(google::protobuf::Message& message, std::string const& name);

// A whole number travels in the wrapper of its width.
using FieldValue = std::variant<std::monostate, bool, std::int32_t, std::int64_t, double, std::string>;
// Without a value, or without such a field, nothing changes. A value that doesn't fit the field is logged.
void SetFieldValue(google::protobuf::Message& message, std::string const& fieldName, FieldValue const& value);

std::string GetEventAsJson(google::protobuf::Message const& envelope);
}
