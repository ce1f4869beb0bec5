/*
 * Takes batches of analytics events by HTTP and keeps them in memory. `Accept` checks a whole
 * batch before `Keep` stores its events one by one, and `Count` and `Events` read them back. One
 * mutex guards the counter, both queues and the set of ids, because requests are answered on other
 * threads than the readers'.
 */
#include "backend/analytics/IngestionService.h"

#include <httplib.h>

namespace {

constexpr std::size_t largestBatch = 1 << 20;
constexpr std::size_t mostKept = 500;
// More than a game can hold back and send again.
constexpr std::size_t mostIds = 2500;

bool IsEvent(Json const& event) {
    Json const& id = event["event_id"];
    return id.IsText() && id.AsText().size() == 36 && event["event_info"]["type"].IsText() &&
           event["event_info"]["name"].IsText();
}
}

void IngestionService::Serve(httplib::Server& server) {
    server.Post(Path, [this](httplib::Request const& request, httplib::Response& response) {
        response.status = request.body.size() > largestBatch ? 413 : Accept(request.body) ? 200 : 400;
    });
}

bool IngestionService::Accept(std::string const& body) try {
    Json const batch = Json::Parse(body);
    // One malformed event refuses the whole batch, so the sender gets 400 and nothing is half
    // kept. An empty list passes.
    if (!std::ranges::all_of(batch["events"].Items(), IsEvent)) return false;
    std::lock_guard const lock(mutex);
    for (Json const& event : batch["events"].Items()) Keep(event);
    return true;
} catch (JsonError const&) {
    return false;
}

// The caller holds the mutex. Ids stay longer than events: the text goes after 500 newer events,
// the id after 2500, so an event sent again in between is still not counted twice.
void IngestionService::Keep(Json const& event) {
    std::string const& id = event["event_id"].AsText();
    if (!ids.insert(id).second) return;
    ++count;
    idsByAge.push_back(id);
    events.push_back(event.Write());
    if (events.size() > mostKept) events.pop_front();
    if (idsByAge.size() > mostIds) {
        ids.erase(idsByAge.front());
        idsByAge.pop_front();
    }
}

std::size_t IngestionService::Count() const {
    std::lock_guard const lock(mutex);
    return count;
}

std::vector<Json> IngestionService::Events() const {
    std::lock_guard const lock(mutex);
    std::vector<Json> all;
    for (std::string const& event : events) all.push_back(Json::Parse(event));
    return all;
}

// Takes no lock of its own: `Events()` does, and this mutex can't be locked twice by one thread.
std::vector<Json> IngestionService::Events(std::string_view type, std::string_view name) const {
    std::vector<Json> found = Events();
    std::erase_if(found, [&](Json const& event) {
        return event["event_info"]["type"] != type || event["event_info"]["name"] != name;
    });
    return found;
}
