/*
 * Decides in a chain of checks whether a message may go out. Each check passes through Require,
 * and the chain stops at the first that fails, so a refused message logs one complaint.
 */
#include "services/analytics/proto/ProtoEventValidator.h"

#include "core/numbers/Numbers.h"
#include "services/analytics/proto/ProtobufOptionReader.h"
#include "services/analytics/runtime/Logger.h"

namespace Com::Tarv::Ondex::ProtoEventValidator {
namespace {

using namespace ProtobufOptionReader;

bool Require(bool holds, std::string const& complaint) {
    if (!holds) Logger::Warning("Validation Failed: " + complaint);
    return holds;
}

bool IsNonEmptyAlphaNumeric(std::string_view text) {
    // Needs at least one character that is not blank, and otherwise allows ASCII letters, digits,
    // white space and underscores: "level_up 2" passes, "level-up" doesn't. The unsigned char
    // matters, since std::isalnum is undefined for negative values.
    return !Trimmed(text).empty() && std::ranges::all_of(text, [](unsigned char letter) {
        return letter < 128 && (std::isalnum(letter) || std::isspace(letter) || letter == '_');
    });
}

bool IsUserContext(std::string const& fullName) {
    return fullName.starts_with("tarv.client.ondex.games.") && fullName.find(".context") != fullName.npos;
}

// The common events, or those of one game.
bool EventPackageNameIsValid(std::string const& fullName) {
    // A name under "tarv.client.ondex.common.ads" fails both halves.
    return fullName.starts_with("tarv.client.ondex.common.data") ||
           (fullName.starts_with("tarv.client.ondex.") && !fullName.starts_with("tarv.client.ondex.common"));
}

bool ValidEventNameAndType(google::protobuf::Message const& message) {
    return Require(!GetEventType(message).empty(), "Event doesn't have an event type") &&
           Require(!GetEventName(message).empty(), "Event doesn't have an event name");
}
}

bool ValidateEvent(google::protobuf::Message const& message, SchemaRegistryManager const& registry) {
    // Simple events are settled here, without a look at package or schema id.
    if (IsSimpleEvent(message))
        return Require(IsNonEmptyAlphaNumeric(GetEventName(message)) && IsNonEmptyAlphaNumeric(GetEventType(message)),
                       "Simple event doesn't have a name or type");
    std::string const fullName = message.GetTypeName();
    // A user context needs no event name or type, but the other checks apply. Schema id 0 is
    // valid.
    return (IsUserContext(fullName) || ValidEventNameAndType(message)) &&
           Require(EventPackageNameIsValid(fullName), "Event package name is invalid") &&
           Require(registry.GetSchemaId(fullName) >= 0, "Schema ID not found for the event");
}
}
