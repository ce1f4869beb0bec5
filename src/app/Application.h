// The application behind `Quizora`: one object that outlives all scenes. It starts the services, begins the player's
// sessions, answers pause and resume, and changes scenes.
#pragma once
#include "app/Quizora.h"
#include "core/flow/EventListeningBehaviour.h"
#include "core/time/DateTime.h"
#include "engine/frame/Waiting.h"

#include <thread>

namespace Tarv::Core {
class TarvSubroutineController;
}

class Application final : public EventListeningBehaviour, public Quizora {
public:
    static constexpr char const* LAST_SESSION_START_TIME = "last_session_start_time";

    static Application& Instance();
    bool IsMainThread() const { return std::this_thread::get_id() == mainThread; }

    // Starts the services, unless they run.
    void SetUp(std::string const& firstScene);
    // Once the player is known: loads all that is his, and begins a session.
    void OnGameLoad(Callback onComplete);
    static void UpdateLogInTime();
    static void OnNewLogicalSession();
    static void UpdateUserDataTimeToNow(std::string const& key);

    void TransitionToScene(std::string const& destinationScene, TransitionScene transitionScene) override;
    bool SceneLoadInProgress() const override;
    void PlayInterstitialAdDuringGameplay(std::string location, std::string boxReference, std::string boxId) override;
    void ForceRestart() override;
    void FullGameReset(Com::Tarv::Pelm::IAuthProvider* providerToAuthenticateWithAfterReset) override;
    void OnDeviceMutexViolation() override;

    bool DeviceMutexViolated = false; // until the next sign-in
    Com::Tarv::Pelm::IAuthProvider* ProviderForAutoAuthentication = nullptr;

    void Update() override;

private:
    void OnApplicationPause(bool paused);
    static void FetchInbox();
    void StartCallingPeriodicUpdateFunctions();
    void NoticeNewDay();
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
    DateTime today;               // none: its events have to be fetched anew
    WaitHandle signInWait;        // while the way to the lobby waits for a new sign-in
    bool clockWasSetBack = false; // so waits that began before seem too long until the player's data are read again
    std::string owedScene;        // asked for while another was loading
    Callback beforeSplash;
};
