/*
 * Moves events from a queue to the service and judges what comes back. QueueLog puts an event in,
 * and Update counts the seconds and decides whether to renew the session, send a batch or write
 * the file. Each batch leaves under a request id, and OnAnswer hands that id back to the queue as
 * sent, refused or failed. A success clears the backoff; the other two lengthen it.
 */
#include "services/analytics/runtime/OndexController.h"

#include "core/time/DeviceClock.h"
#include "core/web/WebPage.h"
#include "engine/services/Guid.h"
#include "services/analytics/events/RuntimeContext.h"

namespace Com::Tarv::Ondex {
namespace {

// Sending the same again would not help. Some gateways say so in the body of an answer that looks fine.
bool IsRefusal(HttpResponse const& response) {
    // 408 and 429 may pass with time, so they count as failures and not as refusals: 403 is a
    // refusal, 429 is not.
    if (response.Status >= 400 && response.Status < 500) return response.Status != 408 && response.Status != 429;
    return response.Body && response.Body->find("Status Code: 400") != std::string::npos;
}
}

OndexController::OndexController(std::unique_ptr<EventQueue> queue, Service target)
    : eventQueue(std::move(queue))
    , service(std::move(target))
    , timeOfLastSessionExtension(DeviceClock::UtcNow()) {
    eventQueue->LoadFromDisk();
}

OndexController::~OndexController() {
    // The callbacks hold this, so no upload may outlive the controller.
    for (HttpCall& upload : uploads) upload.Cancel();
}

bool OndexController::QueueLog(std::string event) {
    // An event that finds the queue full still keeps the session alive.
    timeOfLastSessionExtension = DeviceClock::UtcNow();
    if (!eventQueue->Queue(std::move(event))) return false;
    ScheduleSave(0);
    return true;
}

void OndexController::Update(float seconds) {
    attributionWait = std::max(attributionWait - seconds, 0.0f);
    RenewQuietSession();
    TryToDispatch(seconds);
    SaveWhenDue(seconds);
}

void OndexController::SaveNow() {
    eventQueue->SaveToDisk();
    eventQueue->WaitUntilSaved();
}

void OndexController::RenewQuietSession() {
    DateTime const now = DeviceClock::UtcNow();
    if (TotalSeconds(now - timeOfLastSessionExtension) < Constants::SESSION_ID_TIMEOUT) return;
    // Without the new stamp, each later Update would begin another session until an event came.
    timeOfLastSessionExtension = now;
    SessionIdManager::SetNewSessionId();
}

void OndexController::TryToDispatch(float seconds) {
    std::size_t const waiting = eventQueue->NumLogsQueued();
    // While nothing waits, neither the age of the queue nor the backoff moves on.
    if (waiting == 0 || service.Endpoint.empty()) return;
    timeSinceFirstQueuedLog += seconds;
    dispatchBackoff = std::max(dispatchBackoff - seconds, 0.0f);
    if (dispatchBackoff > 0 || attributionWait > 0) return;
    if (timeSinceFirstQueuedLog < Constants::SYNC_DELAY && waiting < Constants::MAX_BATCH_SIZE) return;
    // While the service fails, one batch at a time asks whether it is back.
    if (nextBackoff > Constants::INITIAL_DISPATCH_BACKOFF && eventQueue->NumLogsInFlight() > 0) return;
    DispatchBatch();
    timeSinceFirstQueuedLog = 0;
}

void OndexController::DispatchBatch() {
    std::string const requestId = "OndexRequest_" + Guid::New();
    HttpRequest request{.Method = "POST",
                        .Address = service.Endpoint,
                        .Headers = {{"x-api-key", service.ApiKey}, {"Content-Type", service.ContentType}},
                        .Body = eventQueue->StoreAndSerializeEventBatch(eventQueue->GetBatchForDispatch(), requestId),
                        .TimeoutSeconds = Constants::REQUEST_TIMEOUT};
    std::erase_if(uploads, [](HttpCall const& upload) { return !upload.IsRunning(); });
    uploads.push_back(Http::Send(std::move(request), [this, requestId](auto const& response) {
        // A gateway's refusal may be a page, too.
        OnAnswer(requestId, IsRefusal(response) ? response : WebPage::AsFailure(response));
    }));
}

void OndexController::OnAnswer(std::string const& requestId, HttpResponse const& response) {
    bool const refused = IsRefusal(response);
    if (response.Succeeded() && !refused) {
        eventQueue->OnSendSuccess(requestId);
        // While other batches are out, their answers can share one write.
        ScheduleSave(eventQueue->NumLogsInFlight() > 0 ? Constants::SAVE_TO_DISK_DELAY : 0);
        dispatchBackoff = 0;
        nextBackoff = Constants::INITIAL_DISPATCH_BACKOFF;
        return;
    }
    std::string complaint = "Ondex - Error sending batch to server: " + response.Error;
    if (response.Body) complaint += "\n" + response.Body->substr(0, 500);
    // Being offline is no news.
    response.NetworkFailed() ? Logger::Debug(complaint) : Logger::Error(complaint);
    if (refused) {
        eventQueue->OnSendRefused(requestId);
        ScheduleSave(Constants::SAVE_TO_DISK_DELAY);
    } else {
        eventQueue->OnSendFailure(requestId);
    }
    BumpExponentialDispatchBackoff();
}

void OndexController::BumpExponentialDispatchBackoff() {
    // Batches that fail together count as one failure: the first sets the wait and the rest leave
    // here. From a start of s, failures in a row wait s, 2s, 4s, up to the maximum.
    if (dispatchBackoff > 0) return;
    dispatchBackoff = nextBackoff;
    nextBackoff = std::min(2 * nextBackoff, Constants::MAX_DISPATCH_BACKOFF);
}

void OndexController::ScheduleSave(float seconds) {
    // The earliest wish wins: with 5 seconds left, a wish for 0 makes it 0, and a wish for 8
    // leaves it at 5.
    timeUntilNextSave = std::min(timeUntilNextSave.value_or(seconds), seconds);
}

void OndexController::SaveWhenDue(float seconds) {
    timeSinceDiskSave += seconds;
    // The delay starts to run only once the minimum interval has passed: with a minimum of 10 and
    // a delay of 2 wished for early, the file is written about 12 seconds after the last time.
    if (!timeUntilNextSave || timeSinceDiskSave < minimumTimeBetweenSaves) return;
    if ((*timeUntilNextSave -= seconds) > 0) return;
    timeUntilNextSave.reset();
    timeSinceDiskSave = 0;
    eventQueue->SaveToDisk();
}
}
