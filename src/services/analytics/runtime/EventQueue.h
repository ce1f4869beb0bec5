// Keeps the events of one pipeline, in the form in which they are sent, until the service has accepted them: first
// waiting, then in flight, and meanwhile on disk. As it stands it carries JSON.
#pragma once
#include "core/collections/OrderedMap.h"
#include "services/analytics/runtime/EventFile.h"
#include "services/analytics/runtime/Logger.h"

namespace Com::Tarv::Ondex {

class EventQueue {
public:
    using Batch = std::vector<std::string>;

    explicit EventQueue(std::string_view fileName = "unsent_ondexs.bin");
    virtual ~EventQueue() = default;

    void LoadFromDisk();
    // False when the queue is full: the event is dropped, and nothing makes room for it.
    bool Queue(std::string event);
    std::size_t NumLogsQueued() const { return queuedLogs.size(); }
    std::size_t NumLogsInFlight() const;
    void SetMaxEventQueueSize(std::size_t size) { maxEventQueueSize = size; }

    Batch GetBatchForDispatch();
    // The batch is in flight from now on; gives the body of its request.
    std::string StoreAndSerializeEventBatch(Batch events, std::string const& requestId);
    void OnSendSuccess(std::string const& requestId);
    // Its events wait again, at the front.
    void OnSendFailure(std::string const& requestId);
    // The same, until the service has refused them too often: then they make way for the others.
    void OnSendRefused(std::string const& requestId);

    // Appends what is new; the whole file is written only when events have left.
    void SaveToDisk();
    void WaitUntilSaved() { file.WaitUntilWritten(); }

protected:
    virtual std::string Body(Batch const& events) const;

private:
    std::vector<std::string> AllUnsent() const;

    EventFile file;
    std::deque<std::string> queuedLogs;
    OrderedMap<std::string, Batch> inFlightLogs;
    std::size_t maxEventQueueSize = Constants::MAX_QUEUE_SIZE;
    std::vector<std::string> notOnDisk;
    bool eventsHaveLeft = false;
    bool warnedOfFullQueue = false;
    OrderedMap<std::string, int> refusals; // by the first event of a batch
};
}
