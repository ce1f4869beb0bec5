/*
 * Feeds analytics events into a JSON pipeline and protobuf messages into a second one, both filled
 * in from one shared context. Init builds the context, then the pipelines, and finally queues the
 * events that were sent too early. After that a per-frame pulse drives both controllers and, about
 * once a second, refreshes memory use and asks for the attribution id. When that id arrives, the
 * controllers stop waiting for it and the install event may go out.
 */
#include "services/analytics/runtime/OndexAnalytics.h"

#include "core/device/DeviceInformation.h"
#include "core/scheduling/SingletonBehaviour.h"
#include "core/time/DeviceClock.h"
#include "core/web/BuildSettings.h"
#include "engine/frame/Time.h"
#include "engine/graphics/Window.h"
#include "engine/services/Device.h"
#include "engine/services/Guid.h"
#include "engine/services/Preferences.h"
#include "services/analytics/events/StandardEvents.h"
#include "services/analytics/proto/ProtoPipeline.h"
#include "services/analytics/runtime/OndexController.h"
#include "services/analytics/runtime/OndexDeviceId.h"
#include "services/attribution/AttributionSdk.h"

namespace Com::Tarv::Ondex {
namespace {

constexpr char const* INSTALL_LOGS_ENABLED_PREF = "com_tarv_ondexinstall_logs_enabled";
constexpr char const* INSTALL_FLAG_PREF = "com_tarv_ondex_install_flag";

// Passes real elapsed time on each Update, which drives everything timed in the analytics.
struct OndexPulse : SingletonBehaviour<OndexPulse> {
    void Update() override { OndexAnalytics::Instance().Update(Time::RealDelta()); }
};
}

OndexAnalytics::OndexAnalytics() = default;
OndexAnalytics::~OndexAnalytics() = default;

void OndexAnalytics::Init(Options given) {
    options = std::move(given);
    Logger::SetMinimumLevel(options.Level);
    // Switching install logs off always writes 0, while switching them on writes 1 only if nothing
    // is stored. An installation that once ran with them off therefore stays off, even after the
    // option is enabled.
    if (!options.EnableInstallLogs || !Preferences::Has(INSTALL_LOGS_ENABLED_PREF))
        Preferences::SetInt(INSTALL_LOGS_ENABLED_PREF, options.EnableInstallLogs);

    CreateRuntimeContext();
    json = std::make_unique<OndexController>(
        std::make_unique<EventQueue>(),
        OndexController::Service{options.JsonEndpoint, options.JsonApiKey, "application/json"});
    proto =
        std::make_unique<ProtoPipeline>(options.ProtoEndpoint, options.ProtoApiKey, options.SchemaIds, OnProtoQueued);
    for (auto* controller : Controllers()) controller->SetThirdPartyFetchTimeout(options.AttributionWait);
    OndexPulse::Instance();

    // Comes last because Queue needs the context and the JSON controller. The events keep the time
    // at which they were first sent.
    for (BaseEvent& event : std::exchange(early, {})) Queue(event);
}

void OndexAnalytics::CreateRuntimeContext() {
    ServicesPlugin::Device const device;
    context.Environment = options.Environment;
    context.AppVersion = ::Device::ProductVersion;
    context.AnalyticsReference = device.Native().AnalyticsReference;
    context.DeviceType =
        ServicesPlugin::NativeAndroid::IsGooglePlayForPC() ? DeviceType::desktop : DeviceType::handheld;
    context.DeviceId = OndexDeviceId::Obtain();
    context.UserAgent = device.UserAgent();
    context.LocaleIdentifier = device.Native().LocaleIdentifier;
    context.MemorySizeMegabytes = ::Device::MemoryMegabytes();
    context.MemoryUsedByAppMegabytes = ::Device::UsedMemoryMegabytes();
    context.GraphicsCardName = ::Window::GpuName();
    UpdateDeviceInfo();
    SessionIdManager::SetNewSessionId();
}

// The time is stamped before the event may be held back, so waiting for Init does not shift it.
// Early events beyond MAX_QUEUE_SIZE (1000) are dropped.
void OndexAnalytics::Send(BaseEvent event) {
    event.EventTime = DeviceClock::Now();
    if (Initialized())
        Queue(event);
    else if (early.size() < Constants::MAX_QUEUE_SIZE)
        early.push_back(std::move(event));
}

// The message and its companion event share one id, so the two can be matched. Before Init the
// message is not sent, but the event is still kept for later.
void OndexAnalytics::Send(google::protobuf::Message const& message, std::optional<BaseEvent> event) {
    std::string const id = Guid::New();
    if (Initialized()) proto->Send(message, id, context);
    if (!event) return;
    event->EventId = id;
    Send(std::move(*event));
}

void OndexAnalytics::UpdateUserContext(google::protobuf::Message const& userContext) {
    if (Initialized()) proto->UpdateUserContext(userContext);
}

// Empty before Init, which turns the loops over it into no-ops. The pointers are borrowed from the
// two pipelines.
std::vector<OndexController*> OndexAnalytics::Controllers() const {
    if (!Initialized()) return {};
    return {json.get(), &proto->Controller()};
}

// Apply fills in the context before validation and serialization read the event. An invalid event
// is logged but still queued; OnQueued is raised only if the queue accepted it.
void OndexAnalytics::Queue(BaseEvent& event) {
    event.Apply(context, event.EventId);
    if (!event.Validate(context)) TellOnce(event);
    if (json->QueueLog(event.Serialize(context))) OnQueued.Raise(event);
}

// The services know some names that break the rule.
void OndexAnalytics::TellOnce(BaseEvent const& event) {
    std::string const name = event.Type() + "/" + event.Name();
    // The insertion succeeds only the first time, so each type and name is warned about once.
    if (invalidNames.insert(name).second)
        Logger::Warning("Invalid Event Log: " + name + ": " + event.LogValidation.client_error_message.value_or(""));
}

void OndexAnalytics::UpdateEventContext(ContextValues values) {
    for (auto const& [key, value] : values) context.Update(key, value);
}

void OndexAnalytics::UpdateDeviceInfo() {
    ServicesPlugin::Device const device;
    for (auto const& [key, value] : device.Identifiers()) context.Update(key, value);
}

void OndexAnalytics::SaveNow() {
    for (auto* controller : Controllers()) controller->SaveNow();
}

void OndexAnalytics::SetMaxEventQueueSize(std::size_t size) {
    for (auto* controller : Controllers()) controller->Queue().SetMaxEventQueueSize(size);
}

void OndexAnalytics::SetMinimumSaveInterval(int seconds) {
    for (auto* controller : Controllers()) controller->SetMinimumSaveInterval(seconds);
}

void OndexAnalytics::Update(float seconds) {
    if (!Initialized()) return;
    // Frame times add up until they pass one second: two frames of 0.6 give 1.2 and trigger it.
    // The count then restarts at 0, without carrying over the 0.2.
    if ((sinceLastLook += seconds) > 1) EverySecond();
    for (auto* controller : Controllers()) controller->Update(seconds);
}

// Asking the system for these takes longer than all the rest of an event.
void OndexAnalytics::EverySecond() {
    sinceLastLook = 0;
    context.MemoryUsedByAppMegabytes = ::Device::UsedMemoryMegabytes();
    // Once the id is known, the SDK is not asked again, so OnAttributionId runs once from here.
    if (context.AttributionId) return;
    if (auto const id = AttributionSdk::Instance().DeviceId()) OnAttributionId(*id);
}

// The id enters the context first, so that the install event sent at the end carries it. A timeout
// of 0 ends the controllers' wait, and OnInitialized runs before the install event is sent.
void OndexAnalytics::OnAttributionId(std::string const& id) {
    context.AttributionId = id;
    for (auto* controller : Controllers()) controller->SetThirdPartyFetchTimeout(0);
    SafeInvoke(options.OnInitialized);
    DeployInstallLog();
}

void OndexAnalytics::DeployInstallLog() {
    // Goes on only if no install event was sent before and the stored setting is exactly 1; the
    // flag set below keeps later runs from repeating it.
    if (Preferences::GetInt(INSTALL_FLAG_PREF) != 0 || Preferences::GetInt(INSTALL_LOGS_ENABLED_PREF) != 1) return;
    Send(*ProtoPipeline::NewInstallData(), ApplicationInstall());
    Preferences::SetInt(INSTALL_FLAG_PREF, 1);
}
}

// A second call changes nothing, even with another environment. Any environment except Production
// reports as staging.
void OndexInitializer::InitializeOndex(Com::Tarv::BuildScripts::Environment const& environment) {
    using namespace Com::Tarv;
    auto& analytics = Ondex::OndexAnalytics::Instance();
    if (analytics.Initialized()) return;
    bool const isProduction = environment.name == BuildScripts::EnvironmentName::Production;
    analytics.Init({.Environment = isProduction ? Ondex::EnvironmentName::production : Ondex::EnvironmentName::staging,
                    .JsonEndpoint = environment.ondexEndpoint,
                    .JsonApiKey = environment.ondexApiKey});
}
