/*
 * Fetches the player's messages and passes requests on to the ApiClient. A fetch first replaces
 * the kept letters, then hands the system messages to SystemMessages, and only then calls success,
 * so the caller finds both up to date. Claims that are not settled yet affect what is kept,
 * through the ids in PersistTools.
 */
#include "services/inbox/library/Inbox.h"

#include "core/collections/ListExtensions.h"
#include "services/inbox/library/PersistTools.h"
#include "services/inbox/library/SystemMessages.h"
#include "services/inbox/proto/mark_read_request.pb.h"
#include "services/inbox/proto/user_inbox_response.pb.h"

namespace Com::Tarv::Inbox {

Inbox::Inbox(std::unique_ptr<Com::Tarv::ApiClient::IApiConfig> config)
    : apiClient(std::move(config)) {}

// Defined here because the header only declares UserMessageResponse, and destroying the vector
// needs the whole type.
Inbox::~Inbox() = default;

void Inbox::GetMessages(bool unreadOnly, Callback success, ApiClient::OnFailure failure) {
    auto const hear = [this, success = std::move(success)](Models::UserInboxResponse const& fetched) {
        Keep(fetched);
        SystemMessages::GetUnreadSuccess({fetched.system_messages().begin(), fetched.system_messages().end()});
        SafeInvoke(success);
    };
    apiClient.GetMessages(unreadOnly, WhileAlive(*this, hear), std::move(failure));
}

void Inbox::Keep(Models::UserInboxResponse const& fetched) {
    messages.clear();
    for (auto const& message : fetched.messages()) {
        // Of several messages with one id the first is kept.
        if (ListExtensions::Contains(messages, [&](auto const& kept) { return kept.id() == message.id(); })) continue;
        messages.push_back(message);
        // The service may still list this message as unread; marking it read keeps Messages(false)
        // from offering it for a second claim.
        if (PersistTools::IsUnfinalized(message.id())) messages.back().set_read(true);
    }
}

std::vector<Models::UserMessageResponse> Inbox::Messages(bool read) const {
    return ListExtensions::Filter(messages, [read](auto const& message) { return message.read() == read; });
}

void Inbox::MarkAsRead(std::string const& msgId, Callback success, ApiClient::OnFailure failure) {
    Models::MarkReadRequest request;
    request.add_message_ids(msgId);
    MarkAsRead(request, std::move(success), std::move(failure));
}

void Inbox::MarkAsRead(Models::MarkReadRequest const& request, Callback success, ApiClient::OnFailure failure) {
    apiClient.MarkAsRead(request, std::move(success), std::move(failure));
}

void Inbox::SendMessage(SendMessageRequest const& request, Callback success, ApiClient::OnFailure failure) {
    apiClient.SendMessage(request, std::move(success), std::move(failure));
}

}
