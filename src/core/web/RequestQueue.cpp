/*
 * Holds requests back while a block lasts and starts them in order when it ends. RunAt waits by
 * posting itself to the main thread again until the moment has come.
 */
#include "core/web/RequestQueue.h"

#include "engine/frame/Guard.h"
#include "engine/frame/Time.h"
#include "engine/services/MainThread.h"

namespace Com::Tarv::ApiClient {

static void RunAt(double moment, Callback action) {
    MainThread::Post([moment, action = std::move(action)] {
        if (Time::RealNow() >= moment)
            action();
        else
            RunAt(moment, action);
    });
}

void RunLater(double seconds, Callback action) { RunAt(Time::RealNow() + seconds, std::move(action)); }

void RequestQueue::AddRequest(Callback start) {
    // Those still waiting go first, even when the block has just run out.
    if (RequestQueueBlocked() || !requests.empty())
        requests.push_back(std::move(start));
    else
        start();
}

void RequestQueue::StartBlockingRequestQueue(double timeout) {
    blockedUntil = Time::RealNow() + timeout;
    RunLater(timeout, [this] {
        // An earlier timer must not end a later block: blocked for 30 seconds at 0 and again at
        // 20, the timer due at 30 finds the queue blocked until 50.
        if (!RequestQueueBlocked()) ReleaseRequestQueue();
    });
}

void RequestQueue::ReleaseRequestQueue() {
    blockedUntil = 0;
    while (!requests.empty() && !RequestQueueBlocked()) {
        auto const start = std::move(requests.front());
        requests.pop_front();
        Guard("a request that had to wait", start);
    }
}

bool RequestQueue::RequestQueueBlocked() const { return Time::RealNow() < blockedUntil; }

}
