/*
 * Runs the start of the game and its recurring checks from tables of plain function pointers.
 * Application::SetUp calls StartServices, then loads the splash data or a whole game, and then
 * calls FinishStart; OnGameLoad later starts the slow services, the checks of every second and the
 * welcome. The rows of the start are called bare, so an exception in one leaves the start. Those
 * for a loaded player go through Guard one by one, to keep a failing feature from stopping the
 * rows after it.
 */
#include "app/Boot.h"

#include "app/Application.h"
#include "app/LocalNotifications.h"
#include "app/Reconnection.h"
#include "app/records/LoadingTip.h"
#include "app/refdata/RefDataConfig.h"
#include "core/collections/JsonPayload.h"
#include "core/web/BuildSettings.h"
#include "core/web/ServiceConfig.h"
#include "core/web/WebController.h"
#include "data/local/Migrations.h"
#include "data/local/UserDataStore.h"
#include "data/refdata/RefDataService.h"
#include "data/settings/SettingsStore.h"
#include "data/sync/RemotePlayerDataManager.h"
#include "data/targeting/ABAssignments.h"
#include "engine/assets/Sprites.h"
#include "engine/frame/Guard.h"
#include "events/EventService.h"
#include "events/leagues/NativeLeaderboardManager.h"
#include "events/leagues/ScorePosts.h"
#include "lobby/rating/RatingPromptRuleSet.h"
#include "lobby/tutorial/FtueEventScheduler.h"
#include "player/accounts/AccountLinkConflictResolver.h"
#include "services/analytics/reports/SystemReports.h"
#include "services/analytics/runtime/OndexAnalytics.h"
#include "services/analytics/sdk/AppSdkInitializer.h"
#include "services/attribution/Attribution.h"
#include "services/attribution/InstallAttribution.h"
#include "services/authentication/QzoAuthService.h"
#include "services/inbox/QuizoraInboxService.h"
#include "services/language/records/LocaleSettings.h"
#include "services/language/records/Translation.h"
#include "services/notifications/QzoPushNotificationService.h"
#include "shop/ads/QzoAdsService.h"
#include "shop/offers/OfferCriteriaHelper.h"
#include "shop/vip/PlayerVIPTracker.h"
#include "shop/vip/VIPHelper.h"

namespace Boot {
namespace {

using Step = void (*)();
using Com::Tarv::BuildScripts::BuildSettings::GetActiveEnvironment;

void StartReferenceData() {
    auto& service = Com::Tarv::RefData::RefDataService::Instance();
    // This gives the service its configuration and no more; the data are loaded in OnGameLoad.
    // Both services are asked first, so one that is already initialized is left as it is.
    if (!service.Initialized()) service.Initialize(std::make_unique<RefDataConfig>());
    namespace Groups = Com::Tarv::Trebbit::ABTests;
    if (!Groups::Initialized()) Groups::Initialize(std::make_unique<ServiceConfig>("/trebbit"));
}

void StartAttribution() {
    using namespace Com::Tarv::InstallAttribution;
    // Any environment other than Production reports to the sandbox, which keeps test installs out
    // of the live figures.
    bool const live = GetActiveEnvironment().name == Com::Tarv::BuildScripts::EnvironmentName::Production;
    Attribution::Initialize(GetActiveEnvironment().attributionAppToken,
                            live ? AttributionEnvironment::Production : AttributionEnvironment::Sandbox);
}

void ListenToServices() {
    using Com::Tarv::ApiClient::ServiceNotices;
    // This raises a flag and leaves the scene alone. TransitionToScene reads it on the next way to
    // the lobby and leads to the forced update instead.
    ServiceNotices::OnForceUpdate = [] { Quizora::Instance().ShouldForceUpdate = true; };
    ServiceNotices::OnDeviceMutexViolation = [] { Quizora::Instance().OnDeviceMutexViolation(); };
    // The callbacks are static and would outlive the run. A late notice would then call
    // Instance(), which makes a new application when there is none.
    RunStates::AtStop([] { ServiceNotices::OnForceUpdate = ServiceNotices::OnDeviceMutexViolation = {}; });
}

// The order matters: the migrations are added before InitializePreRefAndPlayerDataServices,
// because that row loads the database. A function whose signature is not exactly that of Step
// needs a lambda without captures around it.
constexpr Step serviceSteps[]{
    [] {
        ServiceConfig::Connect({GetActiveEnvironment().host, AuthTokenInfo::AccessToken});
    },
    [] { Utilities::AppSdkUtils::AppSdkInitializer::Instance().Initialize(); },
    Utilities::RatingPrompt::RatingPromptRuleSet::MakeListener,
    OfferCriteriaHelper::MakeListener,
    StartReferenceData,
    JsonFloatExporterOverride::Register,
    [] { Com::Tarv::Sqlite::MigrationManager::AddMigrations(MigrationList::MigrationsDict()); },
    Quizora::InitializePreRefAndPlayerDataServices,
    [] { NativeLeaderboardManager::Initialize("quizora_winnings"); },
    StartAttribution,
    [] {
        QzoAuthService::Instance().Initialize(Sprites::Find("account/avatar"),
                                              std::make_shared<AccountLinkConflictResolver>());
    },
    [] { OndexInitializer::InitializeOndex(GetActiveEnvironment()); },
    [] { WebController::Initialize(GetActiveEnvironment().host); },
    ListenToServices,
    LocalNotifications::Initialize,
    [] { QzoPushNotificationService::Instance().Initialize(GetActiveEnvironment()); },
    QuizoraLogger::Start,
};

// A scene that is opened by itself skips this table, so a row that both ways of starting need
// belongs in another one.
constexpr Step splashSteps[]{
    [] { LangSettingsStore::Load(); },       [] { RegionSettingsStore::Load(); }, [] { TranslationStore::Load(); },
    [] { SettingsStore::Load(); },           [] { UserDataStore::Load(); },       [] { LoadingTipStore::Load(); },
    [] { Model::PlayerVIPTracker::Load(); },
};

// The inventory token is read from UserDataStore, which the splash steps load, so these rows can't
// move into StartServices.
constexpr Step lastSteps[]{
    QuizoraLogger::PerformanceLogger::PreAuthenticationStart,
    QuizoraLogger::ApplicationInstall,
    [] { RemotePlayerDataManager::Initialize(UserDataStore::GetString(RemotePlayerDataManager::INVENTORY_TOKEN, "")); },
    [] { QzoPushNotificationService::Instance().RequestPermission(); },
};

// These run again whenever OnGameLoad does, so a row must bear being repeated for the next player.
// The inbox is initialized before it is asked for messages.
constexpr Step playerSteps[]{
    Utilities::InstallAttribution::SetupInstallAttribution,
    [] { Services::Inbox::QuizoraInboxService::Instance().Initialize(); },
    [] { Services::Inbox::QuizoraInboxService::Instance().RetrieveInboxMessages(); },
};

// The first round comes before WelcomePlayer in OnGameLoad, so no row may count on what the
// player's steps set up. A slow row holds up the frame, as all of them run in one go.
constexpr Step periodicSteps[]{
    FtueEventScheduler::Update,
    EventService::CheckForEventChanges,
    EventService::CallEventSpecificUpdateLogic,
    ScorePosts::Deliver,
    [] { VIPHelper::CheckIfVipIsActiveAndUpdateExpiryTracking(); },
    Reconnection::EverySecond,
};

}

void StartServices() {
    for (Step const step : serviceSteps) step();
}

void LoadSplashData() {
    for (Step const step : splashSteps) step();
}

void FinishStart() {
    for (Step const step : lastSteps) step();
}

void StartSlowServices(Callback done) {
    // It does not matter to OnGameLoad if `done` comes late or twice: it waits three seconds at
    // most and takes the first call.
    QzoAdsService::Instance().Initialize(Application::Instance(), std::move(done));
}

void WelcomePlayer() {
    for (Step const step : playerSteps) Guard("a step of loading the game", step);
}

void EverySecond() {
    for (Step const step : periodicSteps) Guard("a check of every second", step);
}

}
