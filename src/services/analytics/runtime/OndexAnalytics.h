// The door to the analytics runtime. It stamps an event with the time and the context of the moment, judges it, and
// queues it for the service. What is sent before `Init` waits for it.
#pragma once
#include "core/BasicSingleton.h"
#include "core/Callback.h"
#include "engine/frame/Event.h"
#include "services/analytics/events/BaseEvent.h"
#include "services/analytics/runtime/Logger.h"

#include <set>

namespace Com::Tarv::BuildScripts {
struct Environment;
}

namespace google::protobuf {
class Message;
}

namespace Com::Tarv::Ondex {

class OndexController;
class ProtoPipeline;

class OndexAnalytics : public BasicSingleton<OndexAnalytics> {
public:
    struct Options {
        EnvironmentName Environment = EnvironmentName::development;
        std::string JsonEndpoint{};
        std::string JsonApiKey{};
        std::string ProtoEndpoint{};
        std::string ProtoApiKey{};
        // By the full name of a message; one that is not here is refused.
        OrderedMap<std::string, int> SchemaIds{};
        LogLevel Level = LogLevel::Warning;
        // The runtime's own install event; the game sends its own instead.
        bool EnableInstallLogs = false;
        float AttributionWait = Constants::SYNC_DELAY;
        // Runs when the attribution id has arrived.
        Callback OnInitialized{};
    };
    using ContextValues = std::initializer_list<std::pair<std::string_view, Json>>;

    ~OndexAnalytics();

    void Init(Options given);
    bool Initialized() const { return json != nullptr; }

    void Send(BaseEvent event);
    // One event in both forms, under one id. The JSON one goes also when the message is refused.
    void Send(google::protobuf::Message const& message, std::optional<BaseEvent> event);
    // Travels with every protobuf event from now on.
    void UpdateUserContext(google::protobuf::Message const& userContext);
    void UpdateEventContext(ContextValues values);
    void UpdateDeviceInfo();
    RuntimeContext const& Context() const { return context; }
    // They hear of every event that was queued, and of every protobuf envelope.
    Event<BaseEvent const&> OnQueued;
    Event<google::protobuf::Message const&> OnProtoQueued;

    // For the moments after which the process may not come back.
    void SaveNow();
    void SetMaxEventQueueSize(std::size_t size);
    void SetMinimumSaveInterval(int seconds);

    // Called every frame, from `Init` on.
    void Update(float seconds);

private:
    friend class BasicSingleton<OndexAnalytics>;
    OndexAnalytics();

    void CreateRuntimeContext();
    void Queue(BaseEvent& event);
    void TellOnce(BaseEvent const& event);
    std::vector<OndexController*> Controllers() const;
    void EverySecond();
    void OnAttributionId(std::string const& id);
    void DeployInstallLog();

    Options options;
    RuntimeContext context;
    std::unique_ptr<OndexController> json;
    std::unique_ptr<ProtoPipeline> proto;
    std::vector<BaseEvent> early;
    std::set<std::string> invalidNames;
    float sinceLastLook = 0;
};
}

namespace OndexInitializer {
// Only the first call of a run counts.
void InitializeOndex(Com::Tarv::BuildScripts::Environment const& environment);
}
