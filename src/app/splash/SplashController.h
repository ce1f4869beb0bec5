// The first scene. It signs the player in, by himself when it knows him and else at his tap, fetches what the server
// has for him, loads the game and goes on to the lobby or to his first match. Without a server a known player goes on
// with what this device has.
#pragma once
#include "app/splash/SplashView.h"
#include "engine/frame/Routine.h"
#include "scenes/BaseController.h"
#include "services/login/providers/IAuthProvider.h"

class SplashController : public BaseController {
public:
    void Start() override;
    std::string Name() const override { return "splash"; }

private:
    friend struct Describe<SplashController>;
    using Provider = Com::Tarv::Pelm::IAuthProvider;

    // Signing in.
    void AuthProvidersLoaded();
    void UnknownUserFlow();
    Provider* GetAutoAuthProvider() const;
    void TryLogin(Provider& provider);
    void AutoLinkGooglePlayIfApplicable();
    void OnAutoLinkGooglePlayResponse(Com::Tarv::Pelm::LinkStatus status);
    void AuthFailure();
    void AuthSuccess();

    // Loading.
    Routine WaitForCrashReporting();
    void OnSuccessfulAuthentication();
    void BackToSignIn();
    void ReadyFlow(bool online);
    void GameReadyFlow();
    void SetupTransitionToNextScene();

    // The bar moves in a few uneven steps, since nobody knows how long the server takes.
    struct Segment {
        float seconds;
        float share;
    };
    void UpdateState(SplashView::State state);
    void DrawSegments();
    Routine ShowSegments();
    Routine ShowSceneProgress();

    Ref<SplashView> splashView;
    bool activeSignOn = false;
    bool signsInAgain = false; // the first sign-in brought no data
    bool autoAuthAttempted = false;
    Provider* autoAuthProvider = nullptr;
    bool loading = false; // a sign-in that succeeds late does not load the game a second time
    std::vector<Segment> segments;
    std::optional<RoutineHandle> segmentRoutine;
    float shownProgress = 0;
};
