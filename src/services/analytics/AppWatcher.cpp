/*
 * Connects the system, the sign-in and the player's data to the analytics events. Awake notes when
 * the run began, asks for the advertising id and hooks up the three groups of sources; from then
 * on events are sent as those sources report. What belongs to one run is kept in ThisRun, and
 * reports of pausing, quitting and crashing are also saved at once.
 */
#include "services/analytics/AppWatcher.h"

#include "core/device/DeviceInformation.h"
#include "core/flow/keys/UtilitiesEventKeys.h"
#include "core/time/DeviceClock.h"
#include "core/time/QzoSystemTime.h"
#include "core/time/TimeTools.h"
#include "core/web/ApiClient.h"
#include "core/web/WebController.h"
#include "data/PlayerDataEvents.h"
#include "data/local/PlayerDataHelper.h"
#include "engine/Engine.h"
#include "engine/services/CrashReporter.h"
#include "services/analytics/events/StandardEvents.h"
#include "services/analytics/reports/SystemReports.h"
#include "services/analytics/runtime/OndexAnalytics.h"
#include "services/login/providers/IAuthProvider.h"

namespace QuizoraLogger {
namespace {

namespace Ondex = Com::Tarv::Ondex;

// Both are empty at first: the time stamp until Awake, the id until the device has answered, which
// may be never.
struct ThisRun {
    EventData::Text loadTimeStamp;
    EventData::Text adid;
};

// The context stays as it was until the player's data is there.
void SendAppState(Ondex::BaseEvent event) { Send(std::move(event), {}, PlayerDataHelper::AllLoaded()); }

void SendAndSave(Ondex::BaseEvent event) {
    SendAppState(std::move(event));
    Ondex::OndexAnalytics::Instance().SaveNow();
}

void SetupAdIds() {
    using Com::Tarv::ServicesPlugin::Device;
    // The answer may come later, so events sent before it go without the id. A device that gives
    // none leaves it empty.
    Device().FetchAsyncIdentifiersIfNecessary([](auto const& identifiers) {
        if (auto const* adid = identifiers.get_if(Device::ADID_KEY)) RunState<ThisRun>().adid = *adid;
    });
}

void WatchThePlayersData() {
    // These hooks are plain assignments, so each replaces whatever was set there before.
    PlayerDataEvents::Transaction = Transaction;
    PlayerDataEvents::FailedPlayerDataDeserialization = FailedPlayerDataDeserialization;
    PlayerDataEvents::AbTestChanges = AbTestChanges;
    PlayerDataEvents::InventoryAdjustment = [](auto const& revision, std::string const& error) {
        // An empty error text stands for success.
        error.empty() ? InventoryAdjustment(revision) : InventoryAdjustmentError(revision, error);
    };
    PlayerDataEvents::Synchronisation = [](std::string const& event, std::string const& token,
                                           std::optional<bool> success) {
        // A known outcome makes this a response, whatever the event is called. Without one the
        // name decides: "remote_data_send" is a send, and any other name counts as applied.
        if (success) return SendRemoteDataResponse(*success, token);
        event == "remote_data_send" ? SendRemoteData(token) : RemoteDataApplied(token);
    };
    PlayerDataEvents::RefDataDownload = [](bool ended) {
        ended ? PerformanceLogger::RefDataDownloadEnd() : PerformanceLogger::RefDataDownloadStart();
    };
    WebController::OnFailedRequest = FailedNetworkRequest;
    Com::Tarv::ApiClient::FailedRequest::OnFailed = LogWebRequest;
}
}

// Asking for the instance is what starts the watcher; the result is not needed.
void Start() { AppWatcher::Instance(); }
EventData::Text const& AdvertisingId() { return RunState<ThisRun>().adid; }
EventData::Text const& LoadTimeStamp() { return RunState<ThisRun>().loadTimeStamp; }

void AppWatcher::Awake() {
    EventListeningBehaviour::Awake();
    KeepAcrossScenes();
    // Set before the sources are hooked up, so that events they cause can already carry it.
    RunState<ThisRun>().loadTimeStamp = TimeTools::StringFromDate(QzoSystemTime::Now());
    SetupAdIds();
    WatchTheSystem();
    WatchTheAccount();
    WatchThePlayersData();
}

// Goes straight to Send, without the check for the player's data that SendAppState makes.
void AppWatcher::Start() { Send(Ondex::ApplicationOpen()); }

// For focus and pause the service wants the state as the type, and "application" as the name.
void AppWatcher::WatchTheSystem() {
    Engine::Focused().Add(*this, [](bool focused) {
        // Coming back into focus counts as opening the game again, so two events are sent: this
        // one and "focused".
        if (focused) Send(Ondex::ApplicationOpen());
        SendAppState(Ondex::GenericEvent(focused ? "focused" : "unfocused", "application"));
    });
    Engine::Paused().Add(*this, [](bool paused) {
        paused ? SendAndSave(Ondex::GenericEvent("paused", "application"))
               : SendAppState(Ondex::GenericEvent("unpaused", "application"));
    });
    // Here the order is the other way round from focus and pause: "application" is the type and
    // "quit" the name.
    Engine::Quitting().Add(*this, [] { SendAndSave(Ondex::GenericEvent("application", "quit")); });
    Engine::LowMemory().Add(*this, [] { SendAppState(Ondex::GenericEvent("client_metric", "low_memory")); });
    CrashReporter::Reports().Add(*this, [reporting = false](CrashReport const& report) mutable {
        // Reporting may itself be what fails.
        if (std::exchange(reporting, true)) return;
        Guard("crash signal", [&] { SendAndSave(Ondex::AppCrashSignal(DeviceClock::Now(), report.StackTrace)); });
        reporting = false;
    });
}

// Only the provider's name goes into these events.
void AppWatcher::WatchTheAccount() {
    using namespace UtilitiesEventKeys;
    Listen(AuthSuccess, [](Provider const& provider) { OnAuthSuccess(provider->ProviderName()); });
    Listen(AuthFail, [](Provider const& provider) { OnAuthFail(provider->ProviderName()); });
    Listen(UnlinkSuccess, [](Provider const& provider) { OnUnlinkSuccess(provider->ProviderName()); });
    Listen(UnlinkFail, [](Provider const& provider) { OnUnlinkFail(provider->ProviderName()); });
}
}
