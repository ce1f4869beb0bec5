// The four calls of the inbox service. Each ends in exactly one of its callbacks, whatever the service answers.
#pragma once
#include "core/web/ApiClient.h"
#include "services/inbox/library/ClaimRecords.h"

namespace tarv::inbox {
class MarkReadRequest;
class UserInboxResponse;
}

namespace Com::Tarv::Inbox {

namespace Models = ::tarv::inbox;

class SendMessageRequest;

class ApiClient : public Com::Tarv::ApiClient::ApiClient {
public:
    using OnFailure = std::function<void(long status, std::string const& error)>;
    using OnClaimed = std::function<void(InboxClaimRequest const&, InboxClaimResponse const&)>;
    using OnClaimFailed = std::function<void(InboxClaimRequest const&, long status, std::string const& error)>;

    // For an answer that can't be read.
    static constexpr long UNPROCESSABLE_ENTITY = 422;

    using Com::Tarv::ApiClient::ApiClient::ApiClient;

    void GetMessages(bool unreadOnly, std::function<void(Models::UserInboxResponse const&)> success, OnFailure error);
    void SendMessage(SendMessageRequest const& request, Callback success, OnFailure error);
    void SendInventoryAndInboxUpdates(InboxClaimRequest const& claimRequest, OnClaimed success, OnClaimFailed error);
    void MarkAsRead(Models::MarkReadRequest const& request, Callback success, OnFailure error);

private:
    void Send(std::string method, std::string path, std::string body, Callback success, OnFailure error);
};

}
