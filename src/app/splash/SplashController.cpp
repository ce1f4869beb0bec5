/*
 * Runs the first scene from sign-in to the change of scene. `Start` gives the login service its
 * callbacks, and each sign-in ends in `AuthSuccess` or `AuthFailure`. A signed-in player goes
 * through the server update to `ReadyFlow`, while a known player without a sign-in goes there
 * directly. `loading` closes the sign-in half once the load has begun. Beside all this, routines
 * move the bar: first over random segments, then by the progress of the scene load.
 */
#include "app/splash/SplashController.h"

#include "app/Application.h"
#include "app/Boot.h"
#include "core/chance/Random.h"
#include "core/flow/keys/AccountKeys.h"
#include "data/settings/ABTests.h"
#include "data/settings/SettingsStore.h"
#include "engine/frame/Time.h"
#include "events/leagues/LeagueSeason.h"
#include "lobby/tutorial/FTUEManager.h"
#include "player/PlayerStats.h"
#include "player/RemoteDataUpdater.h"
#include "player/User.h"
#include "player/accounts/AccountLinkConflictResolver.h"
#include "scenes/LevelManager.h"
#include "services/analytics/reports/SystemReports.h"
#include "services/analytics/sdk/AppAnalyticsLogger.h"
#include "services/analytics/sdk/SdkCrashReporter.h"
#include "services/authentication/QzoAuthService.h"
#include "services/authentication/StandAloneAuthHelper.h"
#include "services/consent/AppTrackingTransparencyHelper.h"
#include "services/consent/GameDataCollection.h"
#include "services/language/LocaleManager.h"
#include "services/notifications/QzoPushNotificationService.h"
#include "services/social/FacebookGateway.h"
#include "ui/ScreenKit.h"

template <> struct Describe<SplashController> {
    static constexpr std::string_view name = "SplashController";
    static constexpr FieldList fields{Member<&SplashController::splashView>};
};
template struct Registered<SplashController>;

using Com::Tarv::Pelm::LinkStatus;
namespace PerformanceLogger = QuizoraLogger::PerformanceLogger;

static bool IsSignedIn() { return QzoAuthService::Instance().AuthStatus() == QzoAuthService::Status::Authenticated; }

void SplashController::Start() {
    BaseController::Start();
    // After a reset or a restart, what tells a new player from a known one must be read again.
    Boot::LoadSplashData();

    auto& account = QzoAuthService::Instance();
    splashView->Initialize(account.AppleSignInIsSupported());
    if (account.AppleSignInIsSupported())
        Listen(EventKeys::AppleSigninAuthButton, [this] { TryLogin(AuthProvidersHolder::Apple()); });
    Listen(EventKeys::FacebookAuthButton, [this] { TryLogin(AuthProvidersHolder::Facebook()); });
    Listen(EventKeys::GuestAuthButton, [this] { TryLogin(AuthProvidersHolder::Guest()); });
    Listen(EventKeys::NativeAuthButton, [this] { TryLogin(AuthProvidersHolder::Native()); });
    // Must come before any state is shown as authenticating, since that starts `ShowSegments`,
    // which walks what is drawn here. With no segments the bar would stand still.
    DrawSegments();
    account.LoadAndAuthenticateIfAble(WhileAlive(*this, [this] { AutoLinkGooglePlayIfApplicable(); }),
                                      WhileAlive(*this, [this] { AuthFailure(); }),
                                      WhileAlive(*this, [this] { AuthProvidersLoaded(); }));
}

// Signing in.

void SplashController::AuthProvidersLoaded() {
    // Once loading has begun, a late report must not bring the sign-in buttons back over the
    // progress bar.
    if (loading) return;
    if (QzoAuthService::Instance().AuthStatus() == QzoAuthService::Status::Unauthenticated)
        UnknownUserFlow();
    else
        UpdateState(SplashView::State::Authenticating);
}

// Either starts the automatic sign-in or shows the buttons. The provider is kept in a field
// because `TryLogin` and `AuthFailure` also read it, to tell an automatic attempt from a tap.
void SplashController::UnknownUserFlow() {
    autoAuthProvider = GetAutoAuthProvider();
    // Where the platform asks whether the player may be tracked, the automatic sign-in waits for the answer.
    AppTrackingTransparencyHelper::ShowModal(true, false, WhileAlive(*this, [this] {
                                                 if (!autoAuthProvider) return;
                                                 // Set before the attempt, so that when a failure
                                                 // leads back here `GetAutoAuthProvider` gives null
                                                 // and the buttons appear. Otherwise an active test
                                                 // would start the same failing sign-in again and
                                                 // again.
                                                 autoAuthAttempted = true;
                                                 TryLogin(*autoAuthProvider);
                                             }));
    if (!autoAuthProvider) UpdateState(SplashView::State::PreAuth);
}

// Only for somebody who plays for the first time, and only until one automatic attempt has been
// made. A provider asked for through `Application` outranks the test, and `exchange` empties the
// request so that it is used once. For a known player the request is left untouched.
SplashController::Provider* SplashController::GetAutoAuthProvider() const {
    if (!Model::User::FirstTimePlaying() || autoAuthAttempted) return nullptr;
    if (Provider* asked = std::exchange(Application::Instance().ProviderForAutoAuthentication, nullptr)) return asked;
    return ABTests::IsActive(ABTests::AUTO_PLAYGAMES_AUTH) ? &AuthProvidersHolder::Native() : nullptr;
}

// A success goes on through the callback that the login library got at the start.
void SplashController::TryLogin(Provider& provider) {
    // A tap on an unavailable provider ends in a message. An automatic attempt goes on to
    // `Authenticate`, so that its failure takes the quiet way through `AuthFailure`.
    if (!provider.Available() && !autoAuthProvider)
        return ShowConfirmationModal(StandAloneAuthHelper::UnavailableMessage(provider));
    // From here on a failure counts as a failed attempt by the player, no longer as a start
    // without a sign-in.
    activeSignOn = true;
    UpdateState(SplashView::State::Authenticating);
    if (&provider == &AuthProvidersHolder::Guest()) QzoAuthService::Instance().RestoreGuestCredential();
    provider.Authenticate(WhileAlive(*this, [this](auto const*) {
        // The callback's argument is ignored: the status of the login service decides whether this
        // was a success.
        if (!IsSignedIn()) return AuthFailure();
        QuizoraLogger::UpdateUserId(true);
        // The library's callback runs once only.
        if (signsInAgain) AutoLinkGooglePlayIfApplicable();
    }));
}

// Tries to link the native account only if the test is active and the provider is logged in but
// not yet authenticated. In all other cases the sign-in simply goes on.
void SplashController::AutoLinkGooglePlayIfApplicable() {
    Provider& native = AuthProvidersHolder::Native();
    if (!ABTests::IsActive(ABTests::AUTO_PLAYGAMES_AUTH) || native.Authenticated() || !native.LoggedIn())
        return AuthSuccess();
    native.LinkAccount(false, WhileAlive(*this, [this](LinkStatus status) { OnAutoLinkGooglePlayResponse(status); }));
}

// A failed link doesn't keep the player out. If the user has another credential linked, the link
// is tried again with `true`, and the game goes on whatever comes of it. Only a conflict in which
// the other account is chosen leaves this flow, by a full reset.
void SplashController::OnAutoLinkGooglePlayResponse(LinkStatus status) {
    Provider& native = AuthProvidersHolder::Native();
    if (status == LinkStatus::USER_LINKED_TO_ANOTHER_CREDENTIAL)
        native.LinkAccount(true, WhileAlive(*this, [this](LinkStatus) { AuthSuccess(); }));
    else if (status == LinkStatus::CREDENTIAL_LINKED_TO_ANOTHER_USER &&
             AccountLinkConflictResolver::ConflictingAccountChosen())
        Quizora::Instance().FullGameReset(&native);
    else
        AuthSuccess();
}

// A forced update goes before everything else. A failure that no attempt here caused passes to
// `AuthSuccess`, which lets a known player in without the server. After an attempt the player
// returns to the buttons, with an error message only if the attempt wasn't automatic.
void SplashController::AuthFailure() {
    if (loading) return;
    if (Quizora::Instance().ShouldForceUpdate) {
        if (segmentRoutine) segmentRoutine->Stop();
        return TransitionToScene(SceneNames::ForceUpdate, TransitionScene::Loader);
    }
    if (!activeSignOn) return AuthSuccess();
    if (!std::exchange(autoAuthProvider, nullptr))
        ShowConfirmationModal({.Title = TranslationStore::GetText("auth.sign_in_error_title"),
                               .Description = TranslationStore::GetText("generic_error")});
    UnknownUserFlow();
}

void SplashController::AuthSuccess() {
    if (loading) return;
    Application::Instance().DeviceMutexViolated = false;
    GameDataCollection::Start();
    // Also reached without a sign-in, so a new player is turned back here. This has to stand
    // before `loading` is set, or the first line would drop his later sign-in.
    if (!IsSignedIn() && Model::User::FirstTimePlaying()) return UnknownUserFlow();
    loading = true;
    UpdateState(SplashView::State::Authenticating);
    if (IsSignedIn())
        StartRoutine(WaitForCrashReporting());
    else
        ReadyFlow(false);
}

// Loading.

Routine SplashController::WaitForCrashReporting() {
    // Waits at most 2 seconds, then goes on whether or not the kit is ready. At 0.05 seconds a
    // frame that is about 40 frames.
    constexpr float patience = 2;
    auto const& kit = Utilities::AppSdkUtils::AppSdkInitializer::Instance();
    for (float waited = 0; !kit.Initialized() && waited < patience; waited += Time::Delta()) co_await EndOfFrame();
    OnSuccessfulAuthentication();
}

void SplashController::OnSuccessfulAuthentication() {
    RemoteDataUpdater::BulkUpdate(activeSignOn || Model::User::FirstTimePlaying(),
                                  WhileAlive(*this, [this] { ReadyFlow(true); }),
                                  WhileAlive(*this, [this] { BackToSignIn(); }));
    Utilities::AppSdkUtils::CrashReporter::Instance().SetUserId(AuthUserData::UserId());
    Utilities::AppSdkUtils::AppAnalyticsLogger::Instance().SetUserId(AuthUserData::UserId());
    GameDataCollection::ReportFacebookConnection();
    QzoPushNotificationService::Instance().SubscribeToTopic(LocaleManager::LangKey());
}

// Without the server's copy nobody knows what this player has.
void SplashController::BackToSignIn() {
    // `loading` must be cleared first, or `AuthFailure` returns at once. `activeSignOn` keeps it
    // from starting the game without the server, and the status is reset so that the next attempt
    // can't be taken for signed in because of this one.
    loading = false;
    activeSignOn = signsInAgain = true;
    QzoAuthService::Instance().Unauthenticate();
    AuthFailure();
}

// The steps run in order. `OnGameLoad` gets `resume` and holds back the later ones until it calls
// it, so the next scene is chosen only after the game's data is loaded.
void SplashController::ReadyFlow(bool online) {
    ActionQueue queue(*this);
    queue.EnqueueImmediateConsuming([] { QzoAuthService::Instance().UpdateAuthStateAfterSignIn(); });
    queue.Enqueue([](Callback resume) { Application::Instance().OnGameLoad(resume); });
    if (online)
        queue.EnqueueImmediateConsuming([] {
            StandAloneAuthHelper::NoteLinkedFacebook();
            QzoAuthService::Instance().EnsureGuestCredentialExists();
            QzoAuthService::Instance().ForgetLostLinks();
        });
    queue.EnqueueImmediateConsuming([this] { GameReadyFlow(); });
    queue.Start();
}

void SplashController::GameReadyFlow() {
    FacebookGateway::UpdateAdvertiserTrackingEnabled();
    splashView->UpdateState(SplashView::State::PostAuth);
    LeaguesHelper::UpdateLeagues();
    SetupTransitionToNextScene();
}

void SplashController::SetupTransitionToNextScene() {
    // Both routines write `shownProgress`, so the segments have to stop before the scene's
    // progress takes over the bar.
    if (segmentRoutine) segmentRoutine->Stop();
    // Version 4 with no game played begins with a match. With one game played, or under another
    // version, it is the lobby.
    bool const beginsWithMatch = FTUEManager::Version() == 4 && PlayerStats::GetUserInstance()->GameCount == 0;
    PerformanceLogger::PostAuthenticationEnd();
    StartRoutine(ShowSceneProgress());
    TransitionToScene(beginsWithMatch ? SceneNames::Game : SceneNames::Lobby, TransitionScene::Splash);
}

// The bar.

void SplashController::UpdateState(SplashView::State state) {
    splashView->UpdateState(state);
    // The handle stays set after the routine has ended, so a repeated call doesn't run the
    // segments twice. Going back to the buttons empties both bar and handle, and the next attempt
    // starts from 0.
    if (state == SplashView::State::Authenticating && !segmentRoutine) {
        PerformanceLogger::PreAuthenticationEnd();
        PerformanceLogger::PostAuthenticationStart();
        segmentRoutine = StartRoutine(ShowSegments());
    } else if (state == SplashView::State::PreAuth) {
        splashView->SetSliderPercent(shownProgress = 0);
        if (auto routine = std::exchange(segmentRoutine, std::nullopt)) routine->Stop();
    }
}

// Draws one to four steps, then scales them so that the times add up to 10 seconds and the shares
// to the setting's maximum. Times drawn as 0.5 and 0.75 add up to 1.25, so the factor is 8 and
// they become 4 and 6 seconds.
void SplashController::DrawSegments() {
    constexpr float secondsUntilFull = 10;
    constexpr int mostSegments = 4;
    // Never 0, so that the sums can be divided by.
    auto const draw = [] { return 1 - static_cast<float>(Torvick::Rand().NextDouble()) * 0.999f; };
    segments.resize(static_cast<std::size_t>(Torvick::Rand().Next(1, mostSegments + 1)));
    Segment sum{0, 0};
    for (Segment& segment : segments) {
        // The inner assignment runs first: the draw is stored in the segment and then added to the
        // sum.
        sum.seconds += segment.seconds = draw();
        sum.share += segment.share = draw();
    }
    for (Segment& segment : segments) {
        segment.seconds *= secondsUntilFull / sum.seconds;
        segment.share *= SettingsStore::GetFloat(Model::Settings::SPLASH_PROGRESS_BAR_MAX) / sum.share;
    }
}

// Each step waits and then jumps. With times of 4 and 6 seconds and shares of 0.15 and 0.45, the
// bar shows 0.15 after 4 seconds and 0.6 after 10, and stays there.
Routine SplashController::ShowSegments() {
    for (Segment const segment : segments) {
        co_await Seconds(segment.seconds);
        splashView->SetSliderPercent(shownProgress += segment.share);
    }
}

Routine SplashController::ShowSceneProgress() {
    for (float const start = shownProgress;;) {
        co_await EndOfFrame();
        auto const& scenes = LevelManager::Instance();
        if (!scenes.SceneLoadInProgress()) continue; // the sign-in is being tried once more
        // Spreads the load over what is left of the bar: from 0.6, a load that is half done gives
        // 0.6 + 0.4 * 0.5 = 0.8. `max` keeps the bar from moving back if the progress falls.
        shownProgress = std::max(shownProgress, start + (1 - start) * scenes.CurrentSceneLoadProgress());
        splashView->SetSliderPercent(shownProgress);
    }
}
