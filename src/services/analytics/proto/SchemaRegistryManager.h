// Inside envelopes and batches a message travels as its bytes and the id of its schema. This knows the ids.
#pragma once
#include "common/proto/any_tarv.pb.h"
#include "core/Failures.h"
#include "core/collections/OrderedMap.h"

namespace Com::Tarv::Ondex {

class SchemaRegistryManager {
public:
    explicit SchemaRegistryManager(OrderedMap<std::string, int> idsByFullName = {})
        : descriptorMapping(std::move(idsByFullName)) {}

    // -1 for a message that it doesn't know.
    int GetSchemaId(std::string_view fullName) const;
    // A simple event travels without its bytes: the envelope says all there is to it.
    tarv::common::AnyTarv PackAnyTarv(google::protobuf::Message const& message) const;
    // The caller knows the type: the id is not looked at. Bytes that are no such message raise InvalidFormat.
    template <class T> static T UnpackAnyTarv(tarv::common::AnyTarv const& packed) {
        return GetObjectFromByteArray<T>(packed.value());
    }
    template <class T> static T GetObjectFromByteArray(std::string const& bytes) {
        T message;
        if (!message.ParseFromString(bytes)) throw InvalidFormat("These bytes are no " + message.GetTypeName() + ".");
        return message;
    }

private:
    OrderedMap<std::string, int> descriptorMapping;
};
}
