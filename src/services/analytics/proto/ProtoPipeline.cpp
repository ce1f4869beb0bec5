/*
 * Wraps a protobuf payload in an envelope that describes the app, the device and the player, and
 * queues the bytes for sending. Send validates first, then the Fill overloads copy the
 * RuntimeContext into the envelope, and the controller takes the serialized result.
 * ProtoEventQueue later packs queued envelopes into one batch. The user context is kept between
 * calls and goes into each envelope sent after it was set.
 */
#include "services/analytics/proto/ProtoPipeline.h"

#include "client/ondex/common/proto/v1/base_event.pb.h"
#include "client/ondex/common/proto/v1/data/application/application_install_data.pb.h"
#include "core/time/DeviceClock.h"
#include "core/time/TimeTools.h"
#include "data/proto/v1/event_batch.pb.h"
#include "engine/services/Device.h"
#include "services/analytics/proto/ProtoEventValidator.h"
#include "services/analytics/proto/ProtobufOptionReader.h"
#include "services/analytics/runtime/OndexController.h"

namespace Com::Tarv::Ondex {
namespace {

namespace wire = tarv::client::ondex::common;

class ProtoEventQueue : public EventQueue {
public:
    explicit ProtoEventQueue(int envelopeSchemaId)
        : EventQueue("unsent_ondexs_proto.bin")
        , schemaId(std::to_string(envelopeSchemaId)) {}

private:
    // Each event is an envelope that Send has already serialized, so it is packed as bytes without
    // being parsed. All carry the schema id of the envelope, not that of the payload inside.
    std::string Body(Batch const& events) const override {
        tarv::data::ingestion::EventBatch batch;
        for (std::string const& event : events) {
            auto& packed = *batch.add_events();
            packed.set_schema_id(schemaId);
            packed.set_value(event);
        }
        return batch.SerializeAsString();
    }

    std::string schemaId;
};

void Fill(wire::App& app, RuntimeContext const& context) {
    app.set_name(wire::App::QUIZORA);
    // The wire values run one ahead of EnvironmentName: production is 0 and becomes 1, development
    // is 5 and becomes 6. Both enums must keep the same order.
    app.set_environment(static_cast<wire::App::EnvironmentName>(static_cast<int>(context.Environment) + 1));
    app.set_version(context.AppVersion);
    app.set_analytics_reference(context.AnalyticsReference.value_or(""));
}

void Fill(wire::Device& device, RuntimeContext const& context) {
    device.set_platform(wire::Device::ANDROID);
    // An absent id leaves its field unset, which a reader can tell from an empty text.
    if (context.Adid) device.mutable_adid()->set_value(*context.Adid);
    if (context.Idfa) device.mutable_idfa()->set_value(*context.Idfa);
    if (context.Ifv) device.mutable_ifv()->set_value(*context.Ifv);
    if (context.AndroidId) device.mutable_android_id()->set_value(*context.AndroidId);
    if (context.UserAgent) device.mutable_user_agent()->set_value(*context.UserAgent);
    device.mutable_device_id()->set_value(context.DeviceId);
    device.set_memory_size_megabytes(context.MemorySizeMegabytes);
    device.set_memory_used_by_app_megabytes(context.MemoryUsedByAppMegabytes);
    device.mutable_graphics_card_name()->set_value(context.GraphicsCardName);
}

void Fill(wire::User& user, RuntimeContext const& context) {
    user.mutable_id()->set_value(context.UserId.value_or(""));
    user.set_country("-");
    user.set_ip_address("-");
    wire::UserState& state = *user.mutable_state();
    // Read at the moment of sending, so an event sent before the first SetNewSessionId carries the
    // empty Guid.
    state.mutable_session_id()->set_value(SessionIdManager::SessionId());
    state.mutable_level()->set_value(context.Level);
    state.mutable_xp()->set_value(context.Xp);
    state.mutable_soft_currency()->set_value(context.SoftCurrency);
    state.mutable_hard_currency()->set_value(context.HardCurrency);
    state.mutable_lives()->set_value(context.Lives);
}

void Fill(google::protobuf::Timestamp& stamp, DateTime time) {
    // Rounding down, not towards zero, keeps the nanoseconds from being negative. A time 0.25
    // seconds before the epoch gives second -1 and 750000000 nanoseconds.
    auto const second = std::chrono::floor<std::chrono::seconds>(time - TimeTools::Epoch());
    stamp.set_seconds(second.count());
    stamp.set_nanos(static_cast<int>(std::chrono::nanoseconds(time - TimeTools::Epoch() - second).count()));
}

void Fill(wire::EventInfo& info, google::protobuf::Message const& payload, SchemaRegistryManager const& registry) {
    info.set_name(ProtobufOptionReader::GetEventName(payload));
    info.set_type(ProtobufOptionReader::GetEventType(payload));
    // The payload is const and belongs to the caller, so the name is cleared on a copy. New makes
    // an empty message of the same concrete type, which is known only at run time. The name must
    // be read before this, as it is above.
    std::unique_ptr<google::protobuf::Message> const nameless(payload.New());
    nameless->CopyFrom(payload);
    ProtobufOptionReader::SetDynamicOndexEventName(*nameless, ""); // it need not travel twice
    *info.mutable_data() = registry.PackAnyTarv(*nameless);
}
}

// Defined here, so the type is complete only within this file.
struct ProtoPipeline::Schemas {
    SchemaRegistryManager registry;
    std::optional<tarv::common::AnyTarv> userContext{};
};

ProtoPipeline::ProtoPipeline(std::string endpoint, std::string apiKey, OrderedMap<std::string, int> schemaIds,
                             Event<Message const&>& queued)
    : schemas(new Schemas{SchemaRegistryManager(std::move(schemaIds))})
    , onQueued(queued) {
    // Runs after schemas is set, because the queue needs the envelope's schema id from the
    // registry.
    controller = std::make_unique<OndexController>(
        std::make_unique<ProtoEventQueue>(schemas->registry.GetSchemaId("tarv.client.ondex.common.BaseEvent")),
        OndexController::Service{std::move(endpoint), std::move(apiKey), "application/octet-stream"});
}

// Defaulted here, where Schemas is complete and can be destroyed.
ProtoPipeline::~ProtoPipeline() = default;

void ProtoPipeline::Send(Message const& payload, std::string const& eventId, RuntimeContext const& context) {
    // An invalid payload is logged and dropped before an envelope is built, so nothing is queued
    // and onQueued isn't raised.
    if (!ProtoEventValidator::ValidateEvent(payload, schemas->registry))
        return Utilities::Log::Exception("Ondex", "Trying to send an invalid event type");

    wire::BaseEvent envelope;
    envelope.set_event_id(eventId);
    envelope.set_log_source("client");
    envelope.set_offline(!::Device::IsOnline());
    envelope.mutable_server_received_time(); // present and empty: the service fills it
    Fill(*envelope.mutable_event_time(), DeviceClock::UtcNow());
    Fill(*envelope.mutable_event_info(), payload, schemas->registry);
    Fill(*envelope.mutable_app(), context);
    Fill(*envelope.mutable_device(), context);
    Fill(*envelope.mutable_user(), context);
    // Copied, not moved, because later events need it too.
    if (schemas->userContext) *envelope.mutable_user()->mutable_state()->mutable_context() = *schemas->userContext;
    // Without an attribution id the whole third_party part stays unset.
    if (context.AttributionId)
        envelope.mutable_third_party()->mutable_attribution_id()->set_value(*context.AttributionId);
    // Listeners get the full envelope, not the payload, and only if the controller took the event.
    if (controller->QueueLog(envelope.SerializeAsString())) onQueued.Raise(envelope);
}

void ProtoPipeline::UpdateUserContext(Message const& userContext) {
    // A refused context leaves the earlier one in place.
    if (!ProtoEventValidator::ValidateEvent(userContext, schemas->registry))
        return Utilities::Log::Exception("Ondex", "Trying to assign invalid user context");
    // Packed at once, so later changes to the caller's message have no effect. The new context
    // replaces the old one whole; the two are not merged.
    schemas->userContext = schemas->registry.PackAnyTarv(userContext);
}

// Gives a new, empty message on each call, which the caller may fill without affecting others.
std::shared_ptr<ProtoPipeline::Message> ProtoPipeline::NewInstallData() {
    return std::make_shared<wire::data::application::ApplicationInstallData>();
}
}
