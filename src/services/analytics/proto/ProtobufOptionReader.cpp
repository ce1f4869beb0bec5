/*
 * Tells which event a protobuf message stands for, and writes single fields of it by name. A
 * SimpleEvent carries type and name in its own fields; other messages take them from the custom
 * options of the .proto file that declares them, with a string field as fallback for the name.
 * SetDynamicOndexEventName goes through SetFieldValue, which checks field, value and kind before
 * Assign touches the message by reflection. A finished envelope can also be turned into JSON text.
 */
#include "services/analytics/proto/ProtobufOptionReader.h"

#include "client/ondex/common/proto/v1/data/simple_event.pb.h"
#include "client/ondex/common/proto/v1/metadata/tarv_extensions.pb.h"
#include "core/Failures.h"
#include "services/analytics/runtime/Logger.h"

#include <google/protobuf/util/json_util.h>

namespace Com::Tarv::Ondex::ProtobufOptionReader {
namespace {

namespace metadata = tarv::client::ondex::common::metadata;
using google::protobuf::FieldDescriptor;
using google::protobuf::Message;
using tarv::client::ondex::common::data::SimpleEvent;

constexpr char const* ONDEX_EVENT_NAME = "ondex_event_name";

// Null unless the field is a single string, because GetString by reflection must not be called on
// a field of another kind.
FieldDescriptor const* NameField(Message const& message) {
    auto const* field = message.GetDescriptor()->FindFieldByName(ONDEX_EVENT_NAME);
    return field && field->type() == FieldDescriptor::TYPE_STRING && !field->is_repeated() ? field : nullptr;
}

// By the alternatives of FieldValue.
constexpr std::array kindsOfFields{FieldDescriptor::CPPTYPE_MESSAGE, FieldDescriptor::CPPTYPE_BOOL,
                                   FieldDescriptor::CPPTYPE_INT32,   FieldDescriptor::CPPTYPE_INT64,
                                   FieldDescriptor::CPPTYPE_DOUBLE,  FieldDescriptor::CPPTYPE_STRING};

// The field that takes the value: the given one, or the only one of its wrapper.
FieldDescriptor const* HolderIn(FieldDescriptor const* field) {
    // message_type() is null for a plain field. A StringValue has the one field "value", so that
    // is returned; a message with two fields comes back as the field itself and then fails the
    // check of kinds.
    auto const* wrapper = field->message_type();
    return wrapper && wrapper->field_count() == 1 ? wrapper->field(0) : field;
}

// The variant holds one alternative, so at most one setter runs. The kind must have been checked
// by the caller, as SetFieldValue does.
void Assign(Message& message, FieldDescriptor const* field, FieldValue const& value) {
    auto const& fields = *message.GetReflection();
    if (auto const* truth = std::get_if<bool>(&value)) fields.SetBool(&message, field, *truth);
    if (auto const* number = std::get_if<std::int32_t>(&value)) fields.SetInt32(&message, field, *number);
    if (auto const* number = std::get_if<std::int64_t>(&value)) fields.SetInt64(&message, field, *number);
    if (auto const* number = std::get_if<double>(&value)) fields.SetDouble(&message, field, *number);
    if (auto const* text = std::get_if<std::string>(&value)) fields.SetString(&message, field, *text);
}
}

// This asks for the generated C++ class, not the schema name, which is what makes the static_casts
// below valid.
bool IsSimpleEvent(Message const& message) { return dynamic_cast<SimpleEvent const*>(&message) != nullptr; }

std::string GetEventType(Message const& message) {
    if (IsSimpleEvent(message)) return static_cast<SimpleEvent const&>(message).event_type();
    return message.GetDescriptor()->file()->options().GetExtension(metadata::event_type);
}

std::string GetEventName(Message const& message) {
    if (IsSimpleEvent(message)) return static_cast<SimpleEvent const&>(message).event_name();
    // The option belongs to the whole .proto file, so messages declared together share this name.
    // The field is looked at only if the option is empty, and its text is returned even when that
    // is empty too.
    std::string const name = message.GetDescriptor()->file()->options().GetExtension(metadata::event_name);
    if (!name.empty()) return name;
    if (auto const* field = NameField(message)) return message.GetReflection()->GetString(message, field);
    throw InvalidOperation("Trying to get a non-existing Ondex event name field.");
}

void SetDynamicOndexEventName(Message& message, std::string const& name) {
    SetFieldValue(message, ONDEX_EVENT_NAME, name);
}

void SetFieldValue(Message& message, std::string const& fieldName, FieldValue const& value) {
    auto const* field = message.GetDescriptor()->FindFieldByName(fieldName);
    // A missing field is passed over without a log entry, unlike a value of the wrong kind.
    if (!field || std::holds_alternative<std::monostate>(value)) return;
    // An int32 value has index 2 and so needs CPPTYPE_INT32: it fits an int32 field or an
    // Int32Value, but is refused for an int64 field, as nothing is widened.
    auto const* holder = HolderIn(field);
    // Reflection ends the process over a wrong kind.
    if (field->is_repeated() || holder->is_repeated() || holder->cpp_type() != kindsOfFields.at(value.index()))
        return Logger::Error("Could not set a dynamic field value: " + field->full_name() + " is of another kind.");
    // MutableMessage creates the wrapper if it isn't there, so even 0 or false counts as present.
    // It comes after the check, so a refused value leaves no empty wrapper behind.
    Assign(holder == field ? message : *message.GetReflection()->MutableMessage(&message, field), holder, value);
}

std::string GetEventAsJson(Message const& envelope) {
    std::string json;
    if (auto const status = google::protobuf::util::MessageToJsonString(envelope, &json); !status.ok())
        throw InvalidFormat("The event has no JSON form: " + status.ToString());
    return json;
}
}
