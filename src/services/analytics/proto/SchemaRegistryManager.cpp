/*
 * Finds schema ids by full message name and packs messages with them, the id as decimal text
 * beside the serialized bytes.
 */
#include "services/analytics/proto/SchemaRegistryManager.h"

#include "services/analytics/proto/ProtobufOptionReader.h"

namespace Com::Tarv::Ondex {

int SchemaRegistryManager::GetSchemaId(std::string_view fullName) const {
    int const* const id = descriptorMapping.get_if(fullName);
    return id ? *id : -1;
}

tarv::common::AnyTarv SchemaRegistryManager::PackAnyTarv(google::protobuf::Message const& message) const {
    tarv::common::AnyTarv packed;
    // A message with no known id is still packed, under the id "-1".
    packed.set_schema_id(std::to_string(GetSchemaId(message.GetTypeName())));
    if (!ProtobufOptionReader::IsSimpleEvent(message)) packed.set_value(message.SerializeAsString());
    return packed;
}
}
