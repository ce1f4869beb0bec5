// What the inventory service answers.
#pragma once
#include "engine/values/JsonRecords.h"

namespace RemotePlayerDataManager {

// The server's copy of a player: records that name their row in the member "reference".
struct QueryResponse {
    std::string Token;
    std::optional<std::vector<Json>> Items;
};

struct InventoryTokenPayload {
    std::optional<std::string> Token; // empty for a player without data; an answer without one is no answer
};

// A change that the server makes to the player's data; the game applies it once.
struct InventoryRevision {
    static constexpr int NoBound = std::numeric_limits<int>::min();

    std::string Id;
    std::string ItemReference;
    std::string Attribute;
    Json Value;
    int UpperBound = NoBound;
    int LowerBound = NoBound;
    int Reason = 0;
};

struct InventoryRevisionResponse {
    std::vector<Json> Revisions; // read one by one, so that a bad one spoils no other
};

}

template <> struct Describe<RemotePlayerDataManager::QueryResponse> {
    using Response = RemotePlayerDataManager::QueryResponse;
    static constexpr FieldList fields{Member<&Response::Token>, Member<&Response::Items>};
};

template <> struct Describe<RemotePlayerDataManager::InventoryTokenPayload> {
    static constexpr FieldList fields{Member<&RemotePlayerDataManager::InventoryTokenPayload::Token>};
};

template <> struct Describe<RemotePlayerDataManager::InventoryRevision> {
    using Revision = RemotePlayerDataManager::InventoryRevision;
    static constexpr FieldList fields{
        Member<&Revision::Id>,     Member<&Revision::ItemReference>, Member<&Revision::Attribute>,
        Member<&Revision::Value>,  Member<&Revision::UpperBound>,    Member<&Revision::LowerBound>,
        Member<&Revision::Reason>,
    };
};

template <> struct Describe<RemotePlayerDataManager::InventoryRevisionResponse> {
    static constexpr FieldList fields{Member<&RemotePlayerDataManager::InventoryRevisionResponse::Revisions>};
};
