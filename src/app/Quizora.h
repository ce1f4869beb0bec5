// The running game: one object that outlives all scenes. It starts the services, changes scenes, answers pause and
// resume, and keeps what travels between scenes: the player, the next match and the results of the last one.
#pragma once
#include "app/records/TransitionScene.h"
#include "core/flow/EventListeningBehaviour.h"
#include "core/time/DateTime.h"
#include "engine/frame/Waiting.h"

#include <memory>
#include <thread>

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
namespace Tarv::Core {
class TarvSubroutineController;
}

class Quizora : public EventListeningBehaviour {
public:
    static constexpr char const* LAST_PLAYED_TIME = "last_played_time";
    static constexpr char const* LAST_SESSION_START_TIME = "last_session_start_time";

    // None until the player's data has loaded.
    static inline std::shared_ptr<Model::User> User;

    // Starts the application unless it runs: for the scene that is about to load, or for the running one.
    static void Initialize(std::string const& firstScene);
    static void Initialize();
    static Quizora& Instance();
    bool IsMainThread() const { return std::this_thread::get_id() == mainThread; }

    // Once the player is known: loads all that is his, and begins a session.
    void OnGameLoad(Callback onComplete);
    static void UpdateLogInTime();
    static void OnNewLogicalSession();
    static void UpdateUserDataTimeToNow(std::string const& key);

    // The only way to change scenes. Ignored while a scene loads.
    void TransitionToScene(std::string const& destinationScene, TransitionScene transitionScene);
    bool SceneLoadInProgress() const;
    void PlayInterstitialAdDuringGameplay(std::string location, std::string boxReference, std::string boxId);

    std::shared_ptr<Game::Parameters> const& GameParameters() const { return gameParameters; }
    void SetGameParameters(std::shared_ptr<Game::Parameters> to) { gameParameters = std::move(to); }
    std::shared_ptr<::ResultsData> const& ResultsData() const { return resultsData; }
    void SetResultsData(std::shared_ptr<::ResultsData> to) { resultsData = std::move(to); }

    // The player's language and file: what reference data and everything after it stand on.
    static void InitializePreRefAndPlayerDataServices();
    // Reads reference data and the player's data anew, in the language that is set now.
    static void ForceReload();
    // Back to the splash, where the same player signs in again.
    void ForceRestart();
    // Back to the splash with nothing of this player left. The provider, if any, signs in there by itself.
    void FullGameReset(Com::Tarv::Pelm::IAuthProvider* providerToAuthenticateWithAfterReset);
    // Another device has taken over the account.
    void OnDeviceMutexViolation();

    bool ShouldForceUpdate = false;   // the services have said that this version is too old
    bool DeviceMutexViolated = false; // until the next sign-in
    Com::Tarv::Pelm::IAuthProvider* ProviderForAutoAuthentication = nullptr;

    void Update() override;

private:
    void SetUp(std::string const& firstScene);
    void OnApplicationPause(bool paused);
    void StartCallingPeriodicUpdateFunctions();
    void StartOver(Callback forgetPlayer);
    static void PrepareAdsIfNecessary(std::string const& destinationScene);
    void TransitionWhenFree(std::string const& destinationScene);
    void SignInAgainBefore(Callback load);
    void StopWaitingForSignIn();

    bool started = false;
    std::thread::id mainThread = std::this_thread::get_id();
    std::shared_ptr<Tarv::Core::TarvSubroutineController> subroutineController;
    WaitHandle periodicUpdate;
    DateTime gameLastBackgroundedTime;
    WaitHandle signInWait; // while the way to the lobby waits for a new sign-in
    std::string owedScene; // asked for while another was loading
    Callback beforeSplash;

    std::shared_ptr<Game::Parameters> gameParameters;
    std::shared_ptr<::ResultsData> resultsData;
};
