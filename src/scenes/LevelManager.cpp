/*
 * Leads from one scene to the next by way of a loading or ad scene, and can also lay an ad over a
 * running scene. Both entry points set sceneLoadInProgress and start a coroutine; until EndLoad
 * clears the flag, further requests are dropped. On a scene change, sceneLeaves is raised at the
 * start, oldSceneGone after the clean-up and loadEnded when the destination is there.
 */
#include "scenes/LevelManager.h"

#include "data/settings/ABTests.h"
#include "data/settings/SettingsStore.h"
#include "engine/services/Memory.h"
#include "lobby/tutorial/FTUEManager.h"
#include "services/ads/records/AdPlacement.h"
#include "services/analytics/reports/AdReports.h"
#include "services/analytics/reports/SystemReports.h"
#include "shop/ads/InterstitialAdOnRewardedAdDeclines.h"
#include "shop/ads/MoneyLadderInterstitialAdsController.h"
#include "shop/ads/QzoAdsService.h"
#include "ui/ScreenKit.h"
#include "ui/dialogs/ModalHider.h"

static std::string SceneOfTransition(TransitionScene transition) {
    switch (transition) {
    case TransitionScene::InterstitialAd: return "InterstitialAd";
    case TransitionScene::PvPLoader: return "PvPLoader";
    default: return SceneNames::Loader;
    }
}

static Wait UntilLoaded(Ref<SceneLoad> load) {
    // A load that is gone counts as done, so the coroutine doesn't wait for it forever.
    return Until([load] { return !load || load->Done(); });
}

void LevelManager::FadeInToNextLevel(std::string const& destinationScene, TransitionScene transitionScene) {
    // Sets the flag and tests its old value in one step: of two requests in a row, the first
    // destination wins.
    if (std::exchange(sceneLoadInProgress, true)) return;
    sceneIsLeaving = true;
    sceneLeaves.Raise();
    EventManager::ClearUnAwoken();
    // An ad transition without an ad to show falls back to the plain loader.
    if (transitionScene != TransitionScene::InterstitialAd)
        StartRoutine(Transition(destinationScene, transitionScene));
    else if (ShouldRunInterstitialAd())
        StartRoutine(TransitionWithAd(destinationScene));
    else
        StartRoutine(Transition(destinationScene, TransitionScene::Loader));
}

void LevelManager::ShowInterstitialAdDuringGameplay(std::string location, std::string boxReference, std::string boxId) {
    if (sceneLoadInProgress || !QzoAdsService::Instance().InterstitialAd().CanShow() ||
        !MoneyLadderInterstitialAdsController::AdsEnabled())
        return;
    // Blocks scene changes while the ad is up. The scene isn't marked as leaving, because it
    // stays.
    sceneLoadInProgress = true;
    StartRoutine(AdOverRunningScene({std::move(location), std::move(boxReference), std::move(boxId)}));
}

float LevelManager::CurrentSceneLoadProgress() const {
    // Reads 0 while the transition scene or ad is still on, then the progress of the destination,
    // and 1 when nothing is loading.
    if (currentSceneLoadOperation) return currentSceneLoadOperation->Progress();
    return sceneLoadInProgress ? 0 : 1;
}

bool LevelManager::ShouldRunInterstitialAd() {
    bool const canShow = QzoAdsService::Instance().InterstitialAd().CanShow();
    if (!ABTests::IsActive(ABTests::REWARDED_REPLACE_INTERSTITIALS)) return canShow;
    // Asked also without an ad: it may switch the rewarded ones off.
    bool const declined =
        InterstitialAdOnRewardedAdDeclines::ShouldShowInterstitialDuringSceneTransitionInsteadOfRewardedAtGameEnd();
    auto const placement = AdPlacementStore::Get("rewarded_replace_interstitials");
    bool const capped =
        SettingsStore::GetBool(Model::Settings::REWARDED_REPALCE_INTERSTITIALS_RESUME_INTERSTITIAL_AFTER_CAP) &&
        placement && placement->HasReachedMaxAds();
    // In the test group an available ad alone isn't enough: with neither declined nor capped true,
    // the answer is no.
    return canShow && (declined || capped);
}

// Takes its strings by value, because the coroutine goes on after the caller's references may have
// ended. Splash loads no scene in between, so the clean-up follows at once.
Routine LevelManager::Transition(std::string destination, TransitionScene transition) {
    QuizoraLogger::PerformanceLogger::LoadingScreenStart(destination);
    if (transition != TransitionScene::Splash) co_await LoadTransitionScene(transition, SceneMode::Single);
    CleanUpOldScene(destination);
    co_await LoadDestination(destination);
}

Routine LevelManager::TransitionWithAd(std::string destination) {
    co_await LoadTransitionScene(TransitionScene::InterstitialAd, SceneMode::Single);
    CleanUpOldScene(destination);
    co_await ShowAd({});
    // Started only after the ad, so the time spent watching doesn't count as loading.
    QuizoraLogger::PerformanceLogger::LoadingScreenStart(destination);
    co_await LoadDestination(destination);
}

Routine LevelManager::AdOverRunningScene(AdLoggingDetails details) {
    // Additive keeps the running scene, which is why no clean-up follows and the ad scene is
    // unloaded by hand.
    co_await LoadTransitionScene(TransitionScene::InterstitialAd, SceneMode::Additive);
    co_await ShowAd(details);
    if (Scene* scene = Scenes::Find(SceneOfTransition(TransitionScene::InterstitialAd))) Scenes::Unload(*scene);
    EndLoad();
}

Routine LevelManager::ShowAd(AdLoggingDetails details) {
    using Com::Tarv::Ondex::AdStatus;
    co_await Seconds(timeBeforeDisplayingAd);
    // Empty means no answer yet. The callback shares ownership, so the value it writes to stays
    // valid whenever the answer comes.
    auto const shown = std::make_shared<std::optional<bool>>();
    QzoAdsService::Instance().InterstitialAd().Show(details, [shown](bool watched) { *shown = watched; });
    co_await Until([shown] { return shown->has_value(); });
    QuizoraLogger::AdsLogger::InterstitialAdResponse(**shown ? AdStatus::success : AdStatus::fail, details);
}

Routine LevelManager::LoadTransitionScene(TransitionScene transition, SceneMode mode) {
    Ref<SceneLoad> const load = Scenes::LoadLater(SceneOfTransition(transition), mode);
    // Held back until the end of the current frame, then allowed to finish.
    load->HoldBack(true);
    co_await EndOfFrame();
    load->HoldBack(false);
    co_await UntilLoaded(load);
}

Routine LevelManager::LoadDestination(std::string destination) {
    // Kept in a member so that CurrentSceneLoadProgress can read it; EndLoad clears it.
    currentSceneLoadOperation = Scenes::LoadLater(destination);
    co_await UntilLoaded(currentSceneLoadOperation);
    QuizoraLogger::PerformanceLogger::LoadingScreenEnd(destination);
    EndLoad();
}

void LevelManager::CleanUpOldScene(std::string const& destination) {
    sceneIsLeaving = false;
    EventManager::ClearAllOnSceneLoad();
    Sprites::FreeUnused();
    Memory::ReturnUnused();
    // A flow cut off by the scene change may never reach its Unregister, and its reason would go
    // on hiding dialogs in the next scene.
    ModalHider::ForgetAllReasons();
    FTUEManager::ForgetWaiting();
    if (FTUEManager::IsActive()) {
        // It would wait for good on something of the old scene. Only the end of a session may interrupt it.
        if (destination != SceneNames::QuitGame && destination != SceneNames::ForceRestart)
            Com::Tarv::Utilities::Log::Exception("FTUE", FTUEManager::ActiveFTUE()->Reference +
                                                             " was active during scene transition to " + destination);
        // Aborted for every destination; only the report above depends on where the player goes.
        FTUEManager::Abort();
    }
    oldSceneGone.Raise(destination);
}

void LevelManager::EndLoad() {
    // Cleared before loadEnded is raised, so a listener may start the next load right away.
    sceneLoadInProgress = false;
    currentSceneLoadOperation = nullptr;
    loadEnded.Raise();
}
