#include "scenes/LevelManager.h"

#include "core/diagnostics/Log.h"
#include "lobby/tutorial/FTUEManager.h"
#include "services/analytics/reports/SystemReports.h"
#include "ui/ScreenKit.h"

static std::string SceneOfTransition(TransitionScene transition) {
    switch (transition) {
    case TransitionScene::InterstitialAd: return "InterstitialAd";
    case TransitionScene::PvPLoader: return "PvPLoader";
    default: return SceneNames::Loader;
    }
}

static Wait UntilLoaded(Ref<SceneLoad> load) {
    return Until([load] { return !load || load->Done(); });
}

void LevelManager::FadeInToNextLevel(std::string const& destinationScene, TransitionScene transitionScene) {
    if (std::exchange(sceneLoadInProgress, true)) return;
    EventManager::ClearUnAwoken();
    if (transitionScene != TransitionScene::InterstitialAd)
        StartRoutine(Transition(destinationScene, transitionScene));
    else if (ShouldRunInterstitialAd())
        StartRoutine(TransitionWithAd(destinationScene));
    else
        StartRoutine(Transition(destinationScene, TransitionScene::Loader));
}

void LevelManager::ShowInterstitialAdDuringGameplay(std::string, std::string, std::string) {
    // Not yet: app. The ad scene would lie over the match here.
}

float LevelManager::CurrentSceneLoadProgress() const {
    if (currentSceneLoadOperation) return currentSceneLoadOperation->Progress();
    return sceneLoadInProgress ? 0 : 1;
}

bool LevelManager::ShouldRunInterstitialAd() {
    // Not yet: app. The interstitial facade would be asked here.
    return false;
}

Routine LevelManager::Transition(std::string destination, TransitionScene transition) {
    QuizoraLogger::PerformanceLogger::LoadingScreenStart(destination);
    if (transition != TransitionScene::Splash) co_await LoadTransitionScene(transition, SceneMode::Single);
    CleanUpOldScene(destination);
    co_await LoadDestination(destination);
}

Routine LevelManager::TransitionWithAd(std::string destination) {
    co_await LoadTransitionScene(TransitionScene::InterstitialAd, SceneMode::Single);
    CleanUpOldScene(destination);
    co_await Seconds(timeBeforeDisplayingAd);
    co_await LoadDestination(destination);
}

Routine LevelManager::LoadTransitionScene(TransitionScene transition, SceneMode mode) {
    Ref<SceneLoad> const load = Scenes::LoadLater(SceneOfTransition(transition), mode);
    load->HoldBack(true);
    co_await EndOfFrame();
    load->HoldBack(false);
    co_await UntilLoaded(load);
}

Routine LevelManager::LoadDestination(std::string destination) {
    currentSceneLoadOperation = Scenes::LoadLater(destination);
    co_await UntilLoaded(currentSceneLoadOperation);
    QuizoraLogger::PerformanceLogger::LoadingScreenEnd(destination);
    EndLoad();
}

void LevelManager::CleanUpOldScene(std::string const& destination) {
    EventManager::ClearAllOnSceneLoad();
    Sprites::FreeUnused();
    FTUEManager::ClearCallbacks();
    if (!FTUEManager::IsActive()) return;
    // It would wait for good on something of the old scene.
    Com::Tarv::Utilities::Log::Exception("FTUE", FTUEManager::ActiveFTUE()->Reference +
                                                     " was active during scene transition to " + destination);
    FTUEManager::Abort();
}

void LevelManager::EndLoad() {
    sceneLoadInProgress = false;
    currentSceneLoadOperation = nullptr;
    loadEnded.Raise();
}
