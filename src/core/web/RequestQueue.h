// Requests to the game's services start in the order in which they were made. While the sign-in is being repaired they
// wait, since they would only be refused.
#pragma once
#include "core/BasicSingleton.h"
#include "core/Callback.h"

#include <deque>

namespace Com::Tarv::ApiClient {

class RequestQueue : public BasicSingleton<RequestQueue> {
public:
    void AddRequest(Callback start);

    // Ends by itself after the time-out, in seconds.
    void StartBlockingRequestQueue(double timeout = 30);
    void ReleaseRequestQueue();
    bool RequestQueueBlocked() const;

private:
    std::deque<Callback> requests;
    double blockedUntil = 0;
};

// Runs the action in the first frame after so many seconds of real time.
void RunLater(double seconds, Callback action);

}
