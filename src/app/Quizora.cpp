/*
 * Brings up the services in the order in which they need each other, and hands out the one Quizora
 * object of a run. Scene changes and interstitial ads are passed on to LevelManager. SetUp and
 * ForceReload share the step that loads the database and prepares the locale, and differ in what
 * follows it.
 */
#include "app/Quizora.h"

#include "app/refdata/RefDataConfig.h"
#include "core/collections/JsonPayload.h"
#include "core/web/ServiceConfig.h"
#include "data/local/Database.h"
#include "data/local/Migrations.h"
#include "data/local/PlayerDataHelper.h"
#include "data/local/UserDataStore.h"
#include "data/refdata/RefDataService.h"
#include "data/settings/SettingsStore.h"
#include "data/sync/RemotePlayerDataManager.h"
#include "data/targeting/ABAssignments.h"
#include "engine/frame/RunState.h"
#include "player/RemoteDataUpdater.h"
#include "scenes/LevelManager.h"
#include "services/language/LocaleManager.h"
#include "services/language/records/LocaleSettings.h"
#include "services/language/records/Translation.h"

void Quizora::Initialize() {
    // Not yet: app. The services would start here.
    Instance();
}

Quizora& Quizora::Instance() {
    auto& instance = RunState<Ref<Quizora>>();
    // The first call makes the object; later ones find the reference filled. It is marked to
    // outlive its scene at once, before a change of scene could take it along.
    if (!instance) {
        instance = SceneObject::Create("Quizora").Add<Quizora>();
        instance->KeepAcrossScenes();
    }
    return *instance;
}

void Quizora::TransitionToScene(std::string const& destinationScene, TransitionScene transitionScene) {
    LevelManager::Instance().FadeInToNextLevel(destinationScene, transitionScene);
}

bool Quizora::SceneLoadInProgress() const { return LevelManager::Instance().SceneLoadInProgress(); }

void Quizora::PlayInterstitialAdDuringGameplay(std::string location, std::string boxReference, std::string boxId) {
    LevelManager::Instance().ShowInterstitialAdDuringGameplay(location, boxReference, boxId);
}

void Quizora::SetUp() {
    JsonFloatExporterOverride::Register();
    Com::Tarv::RefData::RefDataService::Instance().Initialize(std::make_unique<RefDataConfig>());
    Com::Tarv::Trebbit::ABTests::Initialize(std::make_unique<ServiceConfig>("/trebbit"));
    // Must come before the database is loaded, which happens in the next call.
    Com::Tarv::Sqlite::MigrationManager::AddMigrations(MigrationList::MigrationsDict());
    InitializePreRefAndPlayerDataServices();
    LangSettingsStore::Load();
    RegionSettingsStore::Load();
    TranslationStore::Load();
    SettingsStore::Load();
    UserDataStore::Load();
    // Reads from UserDataStore, so that store has to be loaded first. Without a stored token an
    // empty one is passed.
    RemotePlayerDataManager::Initialize(UserDataStore::GetString(RemotePlayerDataManager::INVENTORY_TOKEN, ""));
}

void Quizora::InitializePreRefAndPlayerDataServices() {
    // LocaleManager is not initialized yet, so the language comes from GetInitializingLocale.
    Com::Tarv::Sqlite::Database::Load(LocaleManager::GetInitializingLocale().Lang);
    LocaleManager::Initialize();
}

void Quizora::ForceReload() {
    InitializePreRefAndPlayerDataServices();
    Com::Tarv::RefData::RefDataService::Instance().Reload();
    RemoteDataUpdater::OnRefDataReloaded();
    // Last, because it builds the user and his services anew on top of the reference data reloaded
    // above.
    PlayerDataHelper::FullReload();
}
