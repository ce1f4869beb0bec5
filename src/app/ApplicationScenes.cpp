// The application's changes of scene, and its three ways of starting over.
#include "app/Application.h"
#include "core/flow/EventManager.h"
#include "core/flow/keys/DialogKeys.h"
#include "data/local/Database.h"
#include "data/local/PlayerData.h"
#include "data/local/PlayerDataHelper.h"
#include "data/refdata/RefDataService.h"
#include "data/sync/RemotePlayerDataManager.h"
#include "data/targeting/ABAssignments.h"
#include "engine/services/Device.h"
#include "engine/services/Preferences.h"
#include "lobby/tutorial/FTUEManager.h"
#include "player/PlayerDataReviser.h"
#include "player/RemoteDataUpdater.h"
#include "player/accounts/AccountLinkConflictResolver.h"
#include "scenes/LevelManager.h"
#include "services/analytics/QuizoraLogger.h"
#include "services/authentication/QzoAuthService.h"
#include "services/social/FriendManager.h"
#include "shop/ads/QzoAdsService.h"
#include "shop/purchases/QzoIapService.h"

// The way to the lobby is the one moment at which nothing on the screen holds the old data.
static void TakeInWhatTheServerSent() {
    bool revised = false;
    Guard("the server's changes", [&] {
        revised =
            Quizora::User && PlayerDataReviser::ApplyRevisions(RemotePlayerDataManager::Revisions(), *Quizora::User);
    });
    if (revised || Com::Tarv::RefData::RefDataService::Instance().NewDataReadyToLoad() ||
        RemoteDataUpdater::ABTestsUpdated)
        Quizora::ForceReload();
}

void Application::TransitionToScene(std::string const& destinationScene, TransitionScene transitionScene) {
    if (SceneLoadInProgress()) return;
    bool const toLobby = destinationScene == SceneNames::Lobby;
    auto const load = [=, this] {
        StopWaitingForSignIn();
        if (toLobby && std::exchange(clockWasSetBack, false)) ForceReload();
        LevelManager::Instance().FadeInToNextLevel(destinationScene, transitionScene);
    };
    if (toLobby && ShouldForceUpdate)
        return LevelManager::Instance().FadeInToNextLevel(SceneNames::ForceUpdate, TransitionScene::Loader);
    PrepareAdsIfNecessary(destinationScene);
    if (!toLobby) return load();

    if (QzoAuthService::Instance().AuthStatus() == QzoAuthService::Status::Authenticated || !Device::IsOnline()) {
        TakeInWhatTheServerSent();
        return load();
    }
    if (signInWait) return;
    // The splash has a bar of its own.
    if (transitionScene != TransitionScene::Splash) EventManager::Trigger(EventKeys::ShowFullscreenOverlay);
    SignInAgainBefore(load);
}

// A server that is silent holds the player up only briefly; the sign-in goes on behind the lobby.
void Application::SignInAgainBefore(Callback load) {
    constexpr double patience = 4;
    signInWait = Waiting::After(*this, patience, load);
    auto const goOn = WhileAlive(*this, [this, load, wait = signInWait] {
        if (signInWait == wait) load();
    });
    auto const success = [goOn] {
        QzoAuthService::Instance().UpdateUserDataToBest();
        goOn();
    };
    QzoAuthService::Instance().ReattemptAuth(success, goOn);
}

// A sign-in that ends later must not pull the player out of where he has gone meanwhile.
void Application::StopWaitingForSignIn() {
    if (!signInWait) return;
    Waiting::Cancel(std::exchange(signInWait, {}));
    EventManager::Trigger(EventKeys::HideFullscreenOverlay);
}

// What ends a session can't be dropped because a scene happens to load.
void Application::TransitionWhenFree(std::string const& destinationScene) {
    StopWaitingForSignIn();
    if (SceneLoadInProgress())
        owedScene = destinationScene;
    else
        TransitionToScene(destinationScene, TransitionScene::Loader);
}

bool Application::SceneLoadInProgress() const { return LevelManager::Instance().SceneLoadInProgress(); }

void Application::PrepareAdsIfNecessary(std::string const& destinationScene) {
    auto& ads = QzoAdsService::Instance();
    if (destinationScene == SceneNames::Lobby || destinationScene == SceneNames::Results)
        ads.RewardedAd().LoadIfNecessary();
    if (destinationScene == SceneNames::Game) ads.InterstitialAd().LoadIfNecessary();
}

void Application::PlayInterstitialAdDuringGameplay(std::string location, std::string boxReference, std::string boxId) {
    if (SceneLoadInProgress()) return;
    PrepareAdsIfNecessary(SceneNames::Game);
    LevelManager::Instance().ShowInterstitialAdDuringGameplay(location, boxReference, boxId);
}

// Starting over.

void Quizora::ForceReload() {
    InitializePreRefAndPlayerDataServices();
    auto& referenceData = Com::Tarv::RefData::RefDataService::Instance();
    referenceData.Reload();
    RemoteDataUpdater::OnRefDataReloaded();
    referenceData.WithShippedAsFallback([](bool) { PlayerDataHelper::FullReload(); });
}

void Application::ForceRestart() { StartOver({}); }

void Application::FullGameReset(Com::Tarv::Pelm::IAuthProvider* providerToAuthenticateWithAfterReset) {
    AccountLinkConflictResolver::ForgetChoice();
    QuizoraLogger::FullGameReset();
    ProviderForAutoAuthentication = providerToAuthenticateWithAfterReset;
    // The records go first: a kill in between must not leave them to whoever signs in next.
    StartOver([] {
        PlayerDataHelper::Wipe();
        PlayerData::DeleteAllLocal();
        Com::Tarv::Sqlite::Database::Flush();
        RemotePlayerDataManager::SetInventoryTokenNull();
        QzoAuthService::Instance().SignoutAllAccounts();
        FriendManager::Reset();
        Com::Tarv::Trebbit::ABTests::DeleteAllData();
        Preferences::DeleteAll();
        Preferences::Save();
    });
}

// The scene that still shows reads the player's data until it is gone.
void Application::StartOver(Callback forgetPlayer) {
    Waiting::Cancel(periodicUpdate);
    QzoIapService::Instance().Unload();
    beforeSplash = [this, forgetPlayer = std::move(forgetPlayer)] {
        PlayerDataHelper::UnloadAll();
        User = nullptr;
        SetGameParameters(nullptr);
        SetResultsData(nullptr);
        RemotePlayerDataManager::Revisions().clear();
        SafeInvoke(forgetPlayer);
    };
    TransitionWhenFree(SceneNames::Splash);
}

void Application::OnDeviceMutexViolation() {
    if (std::exchange(DeviceMutexViolated, true)) return;
    QzoIapService::Instance().Unload();
    QzoAuthService::Instance().Unauthenticate();
    TransitionWhenFree(SceneNames::ForceRestart);
}
