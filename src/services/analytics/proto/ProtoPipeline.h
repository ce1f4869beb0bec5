// The second way of analytics events, as protocol buffers: it checks a payload, wraps it in an envelope with the
// context of the moment, and queues that. The game gives it no address so far; it keeps the generated code to itself.
#pragma once
#include "engine/frame/Event.h"
#include "services/analytics/events/RuntimeContext.h"

#include <memory>

namespace google::protobuf {
class Message;
}

namespace Com::Tarv::Ondex {

class OndexController;

class ProtoPipeline {
public:
    using Message = google::protobuf::Message;

    ProtoPipeline(std::string endpoint, std::string apiKey, OrderedMap<std::string, int> schemaIds,
                  Event<Message const&>& queued);
    ~ProtoPipeline();

    // A message that is not valid is reported and left out.
    void Send(Message const& payload, std::string const& eventId, RuntimeContext const& context);
    void UpdateUserContext(Message const& userContext);
    OndexController& Controller() { return *controller; }

    static std::shared_ptr<Message> NewInstallData();

private:
    struct Schemas;

    std::unique_ptr<Schemas> schemas;
    Event<Message const&>& onQueued;
    std::unique_ptr<OndexController> controller;
};
}
