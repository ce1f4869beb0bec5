// Takes the game's batches of analytics events. It keeps the newest ones in memory, for tests and for looking at, and
// counts an event once however often it is sent.
#pragma once
#include "engine/values/Json.h"

#include <deque>
#include <mutex>
#include <unordered_set>

namespace httplib {
class Server;
}

class IngestionService {
public:
    static constexpr char const* Path = "/ondex/api/events";

    void Serve(httplib::Server& server);

    // All that were ever accepted, and those of them that are still kept, the oldest first.
    std::size_t Count() const;
    std::vector<Json> Events() const;
    std::vector<Json> Events(std::string_view type, std::string_view name) const;

private:
    // False, and nothing is kept, for a body that is no batch.
    bool Accept(std::string const& body);
    void Keep(Json const& event);

    mutable std::mutex mutex;
    std::size_t count = 0;
    std::deque<std::string> events;
    std::deque<std::string> idsByAge;
    std::unordered_set<std::string> ids;
};
