#include "services/analytics/proto/ProtobufOptionReader.h"

#include "client/ondex/common/proto/v1/data/simple_event.pb.h"
#include "client/ondex/common/proto/v1/metadata/tarv_extensions.pb.h"
#include "core/Failures.h"

namespace Com::Tarv::Ondex::ProtobufOptionReader {
namespace {

namespace metadata = tarv::client::ondex::common::metadata;
using google::protobuf::FieldDescriptor;
using google::protobuf::Message;
using tarv::client::ondex::common::data::SimpleEvent;

FieldDescriptor const* NameField(Message const& message) {
    auto const* field = message.GetDescriptor()->FindFieldByName("ondex_event_name");
    return field && field->type() == FieldDescriptor::TYPE_STRING && !field->is_repeated() ? field : nullptr;
}
}

bool IsSimpleEvent(Message const& message) { return dynamic_cast<SimpleEvent const*>(&message) != nullptr; }

std::string GetEventType(Message const& message) {
    if (IsSimpleEvent(message)) return static_cast<SimpleEvent const&>(message).event_type();
    return message.GetDescriptor()->file()->options().GetExtension(metadata::event_type);
}

std::string GetEventName(Message const& message) {
    if (IsSimpleEvent(message)) return static_cast<SimpleEvent const&>(message).event_name();
    std::string const name = message.GetDescriptor()->file()->options().GetExtension(metadata::event_name);
    if (!name.empty()) return name;
    if (auto const* field = NameField(message)) return message.GetReflection()->GetString(message, field);
    throw InvalidOperation("Trying to get a non-existing Ondex event name field.");
}

void ClearDynamicOndexEventName(Message& message) {
    if (auto const* field = NameField(message)) message.GetReflection()->ClearField(&message, field);
}
}
