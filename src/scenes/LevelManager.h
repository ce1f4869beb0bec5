// Changes scenes: shows a transition scene, clears away what the old scene left, and loads the new one. Everybody else
// asks Quizora::TransitionToScene. It can also lay an ad over the running scene.
#pragma once
#include "app/records/TransitionScene.h"
#include "core/scheduling/SingletonBehaviour.h"
#include "engine/frame/Routine.h"
#include "services/ads/records/AdLoggingDetails.h"

class LevelManager : public SingletonBehaviour<LevelManager> {
public:
    using TransitionScene = ::TransitionScene;
    static constexpr auto& LobbyScene = SceneNames::Lobby;
    static constexpr auto& GameScene = SceneNames::Game;
    static constexpr auto& ResultsScene = SceneNames::Results;
    static constexpr auto& SplashScene = SceneNames::Splash;

    // Both are ignored while a scene loads.
    void FadeInToNextLevel(std::string const& destinationScene, TransitionScene transitionScene);
    void ShowInterstitialAdDuringGameplay(std::string location, std::string boxReference, std::string boxId);

    bool SceneLoadInProgress() const { return sceneLoadInProgress; }
    // Of the destination: 0 until it begins to load, 1 when nothing loads.
    float CurrentSceneLoadProgress() const;
    // The running scene begins to leave. Until it is gone, listeners that survive scene changes hear nothing.
    Event<>& SceneLeaves() { return sceneLeaves; }
    bool SceneIsLeaving() const { return sceneIsLeaving; }
    // On the way to that destination nothing of the old scene is left.
    Event<std::string const&>& OldSceneGone() { return oldSceneGone; }
    // A load is over, and another may be asked for.
    Event<>& LoadEnded() { return loadEnded; }

    static bool ShouldRunInterstitialAd();

private:
    using AdLoggingDetails = Services::AdService::AdLoggingDetails;

    Routine Transition(std::string destination, TransitionScene transition);
    Routine TransitionWithAd(std::string destination);
    Routine AdOverRunningScene(AdLoggingDetails details);
    Routine ShowAd(AdLoggingDetails details);
    Routine LoadTransitionScene(TransitionScene transition, SceneMode mode);
    Routine LoadDestination(std::string destination);
    void CleanUpOldScene(std::string const& destination);
    void EndLoad();

    float timeBeforeDisplayingAd = 3;
    Ref<SceneLoad> currentSceneLoadOperation;
    bool sceneLoadInProgress = false;
    bool sceneIsLeaving = false;
    Event<> sceneLeaves;
    Event<std::string const&> oldSceneGone;
    Event<> loadEnded;
};
