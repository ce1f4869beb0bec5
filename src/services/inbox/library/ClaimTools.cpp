/*
 * Sends claims and keeps their message ids queued until an answer settles them. By default a
 * success clears the ids and resets the shared wait, a refusal clears them too, and other failures
 * go to RetryTools, which later calls SendInventoryUpdates again.
 */
#include "services/inbox/library/ClaimTools.h"

#include "services/inbox/library/PersistTools.h"
#include "services/inbox/library/RetryTools.h"

namespace Com::Tarv::Inbox {

ClaimTools::ClaimTools(ApiClient& client)
    : apiClient(client) {
    // Ids left from an earlier run must count as read before the first fetch.
    PersistTools::LoadFromDisk();
}

void ClaimTools::SendInventoryUpdates(InboxClaimRequest const& claimRequest, ApiClient::OnClaimed success,
                                      ApiClient::OnClaimFailed failure) {
    // A caller's own callback replaces the default one, and with it the queue clean-up or the
    // retry.
    if (!success)
        success =
            WhileAlive(*this, [this](InboxClaimRequest const& sent, auto const&) { UpdateSuccessCallback(sent); });
    if (!failure)
        failure = WhileAlive(*this, [this](InboxClaimRequest const& sent, long status, auto const&) {
            UpdateFailureCallback(sent, status);
        });
    apiClient.SendInventoryAndInboxUpdates(claimRequest, std::move(success), std::move(failure));
    PersistTools::AddToQueue(claimRequest);
}

void ClaimTools::UpdateSuccessCallback(InboxClaimRequest const& claimRequest) {
    PersistTools::RemoveFromQueue(claimRequest);
    RetryTools::Instance().OnSuccess();
}

void ClaimTools::UpdateFailureCallback(InboxClaimRequest const& claimRequest, long status) {
    // A 404 ends the claim, for example, while 503 or 0 leads to a retry.
    if (status >= 400 && status < 500) return PersistTools::RemoveFromQueue(claimRequest);
    RetryTools::Instance().OnFailure(WhileAlive(*this, [this, claimRequest] { SendInventoryUpdates(claimRequest); }));
}

}
