// The running game, as every feature sees it: the player, the way from scene to scene, and what travels on it.
// `app/Application.h` is what stands behind it.
#pragma once
#include "app/records/TransitionScene.h"

#include <memory>
#include <string>

class Component;
struct ResultsData;
namespace Com::Tarv::Pelm {
class IAuthProvider;
}
namespace Game {
struct Parameters;
}
namespace Model {
class User;
}

class Quizora {
public:
    // The last pause or return, among the player's data.
    static constexpr char const* LAST_PLAYED_TIME = "last_played_time";

    // None until the player's data has loaded.
    static inline std::shared_ptr<Model::User> User;

    // Starts the application unless it runs: for the scene that is about to load, or for the running one.
    static void Initialize(std::string const& firstScene);
    static void Initialize();
    static Quizora& Instance();
    // Owns what waits longer than a scene lives: `Waiting::After(Quizora::Owner(), 5, action)`.
    static Component& Owner();

    // The only way to change scenes. Ignored while a scene loads.
    virtual void TransitionToScene(std::string const& destinationScene, TransitionScene transitionScene) = 0;
    virtual bool SceneLoadInProgress() const = 0;
    virtual void PlayInterstitialAdDuringGameplay(std::string location, std::string boxReference,
                                                  std::string boxId) = 0;

    // The next match, and the results of the last one.
    std::shared_ptr<Game::Parameters> const& GameParameters() const { return gameParameters; }
    void SetGameParameters(std::shared_ptr<Game::Parameters> to) { gameParameters = std::move(to); }
    std::shared_ptr<::ResultsData> const& ResultsData() const { return resultsData; }
    void SetResultsData(std::shared_ptr<::ResultsData> to) { resultsData = std::move(to); }

    // The player's language and file: what reference data and everything after it stand on.
    static void InitializePreRefAndPlayerDataServices();
    // Reads reference data and the player's data anew, in the language that is set now.
    static void ForceReload();
    // Back to the splash, where the same player signs in again.
    virtual void ForceRestart() = 0;
    // Back to the splash with nothing of this player left. The provider, if any, signs in there by itself.
    virtual void FullGameReset(Com::Tarv::Pelm::IAuthProvider* providerToAuthenticateWithAfterReset) = 0;
    // Another device has taken over the account.
    virtual void OnDeviceMutexViolation() = 0;

    bool ShouldForceUpdate = false; // the services have said that this version is too old

protected:
    ~Quizora() = default;

private:
    std::shared_ptr<Game::Parameters> gameParameters;
    std::shared_ptr<::ResultsData> resultsData;
};
