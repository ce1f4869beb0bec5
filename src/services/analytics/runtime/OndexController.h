// Drives one pipeline of the analytics: it sends a batch when one is full or has waited long enough, waits longer and
// longer after failures, keeps the file up to date, and begins a new session after a quiet time.
#pragma once
#include "core/time/DateTime.h"
#include "engine/services/Http.h"
#include "services/analytics/runtime/EventQueue.h"

namespace Com::Tarv::Ondex {

class OndexController {
public:
    // Without an endpoint nothing is uploaded.
    struct Service {
        std::string Endpoint{};
        std::string ApiKey{};
        std::string ContentType{};
    };

    // Begins with the events that the last run left.
    OndexController(std::unique_ptr<EventQueue> queue, Service target);
    ~OndexController();

    // False when the queue is full.
    bool QueueLog(std::string event);
    void Update(float seconds);
    // On disk when it returns.
    void SaveNow();

    // The first upload waits so long for the attribution id, unless that comes sooner.
    void SetThirdPartyFetchTimeout(float seconds) { attributionWait = seconds; }
    void SetMinimumSaveInterval(int seconds) { minimumTimeBetweenSaves = static_cast<float>(seconds); }
    EventQueue& Queue() { return *eventQueue; }

private:
    void RenewQuietSession();
    void TryToDispatch(float seconds);
    void DispatchBatch();
    void OnAnswer(std::string const& requestId, HttpResponse const& response);
    void BumpExponentialDispatchBackoff();
    void SaveWhenDue(float seconds);
    void ScheduleSave(float seconds);

    std::unique_ptr<EventQueue> eventQueue;
    Service service;
    std::vector<HttpCall> uploads;
    DateTime timeOfLastSessionExtension;
    float attributionWait = Constants::SYNC_DELAY;
    float timeSinceFirstQueuedLog = 0;
    float dispatchBackoff = 0;
    float nextBackoff = Constants::INITIAL_DISPATCH_BACKOFF;
    std::optional<float> timeUntilNextSave;
    float timeSinceDiskSave = 0;
    float minimumTimeBetweenSaves = 0;
};
}
