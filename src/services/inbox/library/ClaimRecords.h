// A claim tells the inbox which messages were claimed, together with what that changes in the player's inventory.
#pragma once
#include "engine/values/Describe.h"
#include "engine/values/Json.h"

#include <map>
#include <string>
#include <vector>

namespace Com::Tarv::Inbox {

// Plain records for a claim and its answer, with the field lists that let them be written and read
// as JSON. InboxClaimRequest joins the inventory changes and the message ids into one request.
// ApiClient serialises it and parses the reply into InboxClaimResponse, while PersistTools uses
// just the ids.
struct InventoryClaimRequestStatus {
    std::string Token;
    std::map<std::string, std::map<std::string, Json>> Updates;
};

struct Messages {
    std::vector<std::string> MessageIds;
};

struct InboxClaimRequest {
    InventoryClaimRequestStatus Inventory;
    Messages Inbox;
};

// Both flags start out false, so a record that nobody has filled in reports no success.
struct InboxClaimResponse {
    bool InventoryUpdateSuccessful = false;
    bool InboxUpdateSuccessful = false;
    std::string Message;
};

}

// The lists below name the members one by one, so a member added to a record must be added to its
// list as well to take part.
template <> struct Describe<Com::Tarv::Inbox::InventoryClaimRequestStatus> {
    using Record = Com::Tarv::Inbox::InventoryClaimRequestStatus;
    static constexpr FieldList fields{Member<&Record::Token>, Member<&Record::Updates>};
};
template <> struct Describe<Com::Tarv::Inbox::Messages> {
    static constexpr FieldList fields{Member<&Com::Tarv::Inbox::Messages::MessageIds>};
};
template <> struct Describe<Com::Tarv::Inbox::InboxClaimRequest> {
    using Record = Com::Tarv::Inbox::InboxClaimRequest;
    static constexpr FieldList fields{Member<&Record::Inventory>, Member<&Record::Inbox>};
};
template <> struct Describe<Com::Tarv::Inbox::InboxClaimResponse> {
    using Record = Com::Tarv::Inbox::InboxClaimResponse;
    static constexpr FieldList fields{Member<&Record::InventoryUpdateSuccessful>,
                                      Member<&Record::InboxUpdateSuccessful>, Member<&Record::Message>};
};
