/*
 * Runs a failed request again after the current wait and then sets the next, longer wait. For one
 * claim that keeps failing the waits are 0, 0.1, 0.2, 0.4 seconds and so on up to 10, until a
 * success starts them over.
 */
#include "services/inbox/library/RetryTools.h"

#include "engine/assets/Registered.h"
#include "engine/frame/Waiting.h"

template struct Registered<Com::Tarv::Inbox::RetryTools>;

namespace Com::Tarv::Inbox {

void RetryTools::WaitForExponentialBackoff(Callback sendRequestAction) {
    Waiting::After(*this, dispatchBackoff, [this, sendRequestAction = std::move(sendRequestAction)] {
        // The bump below does nothing while the wait is above 0, so it has to be cleared first.
        dispatchBackoff = 0;
        sendRequestAction();
        BumpExponentialDispatchBackoff();
    });
}

void RetryTools::BumpExponentialDispatchBackoff() {
    if (dispatchBackoff > 0) return;
    dispatchBackoff = std::clamp(INITIAL_DISPATCH_BACKOFF * static_cast<float>(dispatchBackoffMultiplier),
                                 INITIAL_DISPATCH_BACKOFF, MAX_DISPATCH_BACKOFF);
    dispatchBackoffMultiplier = std::min(2 * dispatchBackoffMultiplier, MaxBackoff);
}

void RetryTools::ResetExponentialDispatchBackoff() {
    dispatchBackoff = 0;
    dispatchBackoffMultiplier = 1;
}

}
