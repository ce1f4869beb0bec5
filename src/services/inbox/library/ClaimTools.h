// Claims messages of the inbox, as often as it takes: only a refusal ends a claim. The retries end with this object.
#pragma once
#include "services/inbox/library/ApiClient.h"

namespace Com::Tarv::Inbox {

class ClaimTools : public Referable {
public:
    explicit ClaimTools(ApiClient& client);

    // Without callbacks of its own a claim goes through the two below.
    void SendInventoryUpdates(InboxClaimRequest const& claimRequest, ApiClient::OnClaimed success = {},
                              ApiClient::OnClaimFailed failure = {});

private:
    void UpdateSuccessCallback(InboxClaimRequest const& claimRequest);
    void UpdateFailureCallback(InboxClaimRequest const& claimRequest, long status);

    ApiClient& apiClient;
};

}
