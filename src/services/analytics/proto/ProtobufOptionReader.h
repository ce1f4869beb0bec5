// Which event a payload is the data of. The options of its schema file say so; a simple event says it itself, and so
// may a payload with the field "ondex_event_name".
#pragma once
#include <google/protobuf/message.h>

namespace Com::Tarv::Ondex::ProtobufOptionReader {

bool IsSimpleEvent(google::protobuf::Message const& message);
std::string GetEventType(google::protobuf::Message const& message);
// Raises InvalidOperation for a payload that has neither the option nor the field.
std::string GetEventName(google::protobuf::Message const& message);
// The envelope carries the name; it need not travel twice.
void ClearDynamicOndexEventName(google::protobuf::Message& message);
}
