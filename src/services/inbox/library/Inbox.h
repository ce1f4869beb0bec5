// The player's inbox: what the service holds for one player, and what is told to it.
//
//     Inbox inbox(std::make_unique<ServiceConfig>("/inbox"));
//     inbox.GetMessages(true, [] { ... }, {});
//
// An answer that comes after the inbox is gone is dropped: it would be somebody else's mail.
#pragma once
#include "services/inbox/library/ClaimTools.h"

namespace tarv::inbox {
class UserMessageResponse;
}

namespace Com::Tarv::Inbox {

class Inbox : public Referable {
public:
    explicit Inbox(std::unique_ptr<Com::Tarv::ApiClient::IApiConfig> config);
    ~Inbox();

    // What greets the player goes to SystemMessages; the letters are kept here. After a failure all stays as it was.
    void GetMessages(bool unreadOnly, Callback success, ApiClient::OnFailure failure);
    // Those that are read, or those that are not.
    std::vector<Models::UserMessageResponse> Messages(bool read) const;

    void MarkAsRead(std::string const& msgId, Callback success, ApiClient::OnFailure failure);
    void MarkAsRead(Models::MarkReadRequest const& request, Callback success, ApiClient::OnFailure failure);
    void SendMessage(SendMessageRequest const& request, Callback success, ApiClient::OnFailure failure);
    ClaimTools& Claims() { return claimTools; }

private:
    void Keep(Models::UserInboxResponse const& fetched);

    std::vector<Models::UserMessageResponse> messages;
    ApiClient apiClient;
    ClaimTools claimTools{apiClient};
};

}
