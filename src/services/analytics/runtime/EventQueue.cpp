/*
 * Moves serialized events from a waiting queue into batches in flight, and out once the service
 * answers. The caller takes a batch, stores it under a request id and later reports success,
 * failure or refusal with that same id. Failed batches return to the front, so order is kept.
 * SaveToDisk chooses between appending new events and rewriting the file.
 */
#include "services/analytics/runtime/EventQueue.h"

#include "engine/services/DataFolder.h"

namespace Com::Tarv::Ondex {

EventQueue::EventQueue(std::string_view fileName)
    : file(DataFolder::Place(fileName)) {}

void EventQueue::LoadFromDisk() {
    // These bypass notOnDisk because the file has them already; a later append would otherwise
    // double them.
    for (std::string& event : file.Read(maxEventQueueSize)) queuedLogs.push_back(std::move(event));
}

bool EventQueue::Queue(std::string event) {
    // Events in flight count too, since a failure puts them back in the queue.
    if (NumLogsQueued() + NumLogsInFlight() >= maxEventQueueSize) {
        if (!std::exchange(warnedOfFullQueue, true))
            Logger::Warning(" Ondex - Can't queue new logs: Reached the maximum number of queued logs");
        return false;
    }
    warnedOfFullQueue = false;
    notOnDisk.push_back(event);
    queuedLogs.push_back(std::move(event));
    return true;
}

std::size_t EventQueue::NumLogsInFlight() const {
    std::size_t count = 0;
    for (auto const& [id, batch] : inFlightLogs) count += batch.size();
    return count;
}

EventQueue::Batch EventQueue::GetBatchForDispatch() {
    Batch batch;
    for (; !queuedLogs.empty() && batch.size() < Constants::MAX_BATCH_SIZE; queuedLogs.pop_front())
        batch.push_back(std::move(queuedLogs.front()));
    return batch;
}

std::string EventQueue::StoreAndSerializeEventBatch(Batch events, std::string const& requestId) {
    return Body(inFlightLogs[requestId] = std::move(events));
}

std::string EventQueue::Body(Batch const& events) const {
    std::string body = R"({"events":[)";
    // Comparing addresses finds the first event, the only one without a comma before it: events a
    // and b give {"events":[a,b]}.
    for (std::string const& event : events) body.append(&event == events.data() ? "" : ",").append(event);
    return body + "]}";
}

void EventQueue::OnSendSuccess(std::string const& requestId) {
    if (inFlightLogs.erase(requestId) == 0)
        return Logger::Error("Ondex - Received success response without any associated logs.");
    eventsHaveLeft = true;
    if (inFlightLogs.empty() && queuedLogs.empty()) refusals.clear();
}

void EventQueue::OnSendFailure(std::string const& requestId) {
    Batch* const batch = inFlightLogs.get_if(requestId);
    if (!batch) return Logger::Error("Ondex - Received failure response without any associated logs.");
    queuedLogs.insert(queuedLogs.begin(), std::move_iterator(batch->begin()), std::move_iterator(batch->end()));
    inFlightLogs.erase(requestId);
}

void EventQueue::OnSendRefused(std::string const& requestId) {
    Batch const* const batch = inFlightLogs.get_if(requestId);
    // A refused batch returns to the front, so its first event can identify it next time. With a
    // limit of 3, two refusals send it back and the third drops it.
    if (!batch || batch->empty() || ++refusals[batch->front()] < Constants::MAX_REFUSALS)
        return OnSendFailure(requestId);
    Logger::Error("Ondex - Dropping " + std::to_string(batch->size()) + " logs that the server keeps refusing.");
    refusals.erase(batch->front());
    inFlightLogs.erase(requestId);
    eventsHaveLeft = true;
}

void EventQueue::SaveToDisk() {
    auto fresh = std::exchange(notOnDisk, {});
    // The exchange stands first so that the flag is reset in either case. A rewrite already
    // includes the fresh events, so they are not appended as well.
    if (std::exchange(eventsHaveLeft, false) || file.IsSpoilt())
        file.Replace(AllUnsent());
    else if (!fresh.empty())
        file.Append(std::move(fresh));
}

std::vector<std::string> EventQueue::AllUnsent() const {
    std::vector<std::string> all;
    // Batches in flight left the queue earlier, so they are written ahead of the waiting events.
    for (auto const& [id, batch] : inFlightLogs) all.insert(all.end(), batch.begin(), batch.end());
    all.insert(all.end(), queuedLogs.begin(), queuedLogs.end());
    return all;
}
}
