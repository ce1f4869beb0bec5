// Whether a protobuf message may be sent. Unlike a JSON event, one that is not valid stays at home; the log says why.
#pragma once
#include "services/analytics/proto/SchemaRegistryManager.h"

namespace Com::Tarv::Ondex::ProtoEventValidator {
bool ValidateEvent(google::protobuf::Message const& message, SchemaRegistryManager const& registry);
}
