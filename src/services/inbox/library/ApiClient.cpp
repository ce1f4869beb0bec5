/*
 * Turns the calls of the inbox into HTTP requests and their answers into callbacks. Messages
 * travel as protobuf, claims as JSON, and the headers name the same type for what is sent and what
 * is accepted. SendMessage and MarkAsRead share Send, which looks only at whether the request
 * succeeded. The other two also have to read the body, so a successful answer can still end in the
 * error callback.
 */
#include "services/inbox/library/ApiClient.h"

#include "core/collections/JsonPayload.h"
#include "core/texts/Utf8.h"
#include "services/inbox/library/SendMessageRequest.h"
#include "services/inbox/proto/mark_read_request.pb.h"
#include "services/inbox/proto/user_inbox_response.pb.h"

namespace Com::Tarv::Inbox {
namespace {

constexpr char const* MESSAGES_PATH = "/api/messages";
constexpr char const* CLAIM_PATH = "/api/messages/claim";
constexpr char const* GET_MESSAGES_PATH = "/api/messages?show_read=";
constexpr char const* MARK_AS_READ_PATH = "/api/messages/read";

HttpHeaders BothWays(std::string const& type) { return {{"Accept", type}, {"Content-Type", type}}; }

std::string TextOf(HttpResponse const& response) { return Utf8::Encode(Utf8::Decode(response.Body.value_or(""))); }

}

// An inbox without anything in it is no bytes long.
void ApiClient::GetMessages(bool unreadOnly, std::function<void(Models::UserInboxResponse const&)> success,
                            OnFailure error) {
    // Captures by copy, since the callbacks may be needed after this method has returned.
    auto const hear = [=](HttpResponse const& response) {
        if (!response.Succeeded()) return void(SafeInvoke(error, response.Status, TextOf(response)));
        Models::UserInboxResponse inbox;
        // An absent body is read as zero bytes, which protobuf parses into a message with nothing
        // set, so it ends in success; malformed bytes end in 422.
        if (!inbox.ParseFromString(response.Body.value_or("")))
            return void(SafeInvoke(error, UNPROCESSABLE_ENTITY, "Failed to parse byte array: malformed message"));
        SafeInvoke(success, inbox);
    };
    // The address asks whether to show read messages, the opposite of unreadOnly: true gives
    // show_read=False.
    Request({.Address = GET_MESSAGES_PATH + std::string(unreadOnly ? "False" : "True"),
             .Headers = BothWays("application/x-protobuf")},
            hear);
}

void ApiClient::SendMessage(SendMessageRequest const& request, Callback success, OnFailure error) {
    Send("POST", MESSAGES_PATH, request.ToByteArray(), std::move(success), std::move(error));
}

void ApiClient::MarkAsRead(Models::MarkReadRequest const& request, Callback success, OnFailure error) {
    Send("PUT", MARK_AS_READ_PATH, request.SerializeAsString(), std::move(success), std::move(error));
}

void ApiClient::Send(std::string method, std::string path, std::string body, Callback success, OnFailure error) {
    auto const hear = [=](HttpResponse const& response) {
        response.Succeeded() ? SafeInvoke(success) : SafeInvoke(error, response.Status, TextOf(response));
    };
    Request({.Method = std::move(method),
             .Address = std::move(path),
             .Headers = BothWays("application/x-protobuf"),
             .Body = std::move(body)},
            hear);
}

void ApiClient::SendInventoryAndInboxUpdates(InboxClaimRequest const& claimRequest, OnClaimed success,
                                             OnClaimFailed error) {
    auto const hear = [=](HttpResponse const& response) {
        if (!response.Succeeded()) return void(SafeInvoke(error, claimRequest, response.Status, TextOf(response)));
        auto const answer = JsonPayload::Parse<InboxClaimResponse>(response.Body.value_or(""));
        // Status 0 lies outside 400 to 499, so the default callback of ClaimTools sends the claim
        // again instead of dropping it.
        if (!answer) return void(SafeInvoke(error, claimRequest, 0, Com::Tarv::ApiClient::UNREADABLE_ANSWER));
        // The request goes back along with the answer, so the receiver knows which ids to take off
        // the queue without remembering them.
        SafeInvoke(success, claimRequest, *answer);
    };
    Request({.Method = "POST",
             .Address = CLAIM_PATH,
             .Headers = BothWays("application/json"),
             .Body = JsonSerializable::Serialize(claimRequest)},
            hear);
}

}
