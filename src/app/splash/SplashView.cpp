/*
 * Shows either the sign-in buttons or the loading display, and turns taps into events. It decides
 * nothing about signing in: `SplashController` listens for the sign-in events and calls back with
 * the state and the progress to show.
 */
#include "app/splash/SplashView.h"

#include "core/flow/keys/AccountKeys.h"
#include "data/settings/ABTests.h"
#include "engine/services/Device.h"
#include "lobby/support/SupportModalData.h"
#include "scenes/loading/LoadingComponents.h"
#include "scenes/loading/LoadingTipDisplay.h"
#include "ui/ScreenKit.h"
#include "ui/buttons/JButton.h"

// The class makes this a friend, which lets the list point to its private members.
template <> struct Describe<SplashView> {
    using Self = SplashView;
    static constexpr std::string_view name = "SplashView";
    static constexpr FieldList fields{Member<&Self::preAuthContent>,      Member<&Self::guestButton>,
                                      Member<&Self::facebookButton>,      Member<&Self::nativeButton>,
                                      Member<&Self::appleSigninButton>,   Member<&Self::termsOfServiceButton>,
                                      Member<&Self::privacyPolicyButton>, Member<&Self::helpButton>,
                                      Member<&Self::appVersionId>,        Member<&Self::loadingComponents>};
};
template struct Registered<SplashView>;

void SplashView::Initialize(bool showAppleSignin) {
    // Hidden under the same test that makes `SplashController` try the native provider by itself
    // for a new player.
    nativeButton->Owner().SetActive(!ABTests::IsActive(ABTests::AUTO_PLAYGAMES_AUTH));
    appleSigninButton->Owner().SetActive(showAppleSignin);

    appleSigninButton->SetAction(EventManager::Action(EventKeys::AppleSigninAuthButton));
    guestButton->SetAction(EventManager::Action(EventKeys::GuestAuthButton));
    facebookButton->SetAction(EventManager::Action(EventKeys::FacebookAuthButton));
    nativeButton->SetAction(EventManager::Action(EventKeys::NativeAuthButton));
    termsOfServiceButton->SetAction(EventManager::Action(EventKeys::ShowTermsOfService));
    privacyPolicyButton->SetAction(EventManager::Action(EventKeys::ShowPrivacyPolicy));
    SupportModalData const help{.DefaultCategory = Utilities::SupportPlatformHelper::HelpCategories::CategoryAccount};
    helpButton->SetAction(EventManager::Action(EventKeys::ContactSupport, std::make_shared<SupportModalData>(help)));

    appVersionId->SetText(TranslationStore::Format("splash.version_id", {Device::ProductVersion}));
    loadingComponents->Initialize();
}

void SplashView::UpdateState(State state) {
    // Visibility is set before the check for a change, because `curState` starts as `PreAuth`. A
    // first call with `PreAuth` returns early, yet the buttons must be shown and the loading
    // display hidden.
    preAuthContent->SetActive(state == State::PreAuth);
    loadingComponents->Owner().SetActive(state != State::PreAuth);
    if (std::exchange(curState, state) == state) return;
    if (state == State::PreAuth) {
        loadingComponents->StopTexts();
        loadingComponents->Tips().StopDisplay();
        return;
    }
    // The change from `Authenticating` to `PostAuth` gets here as well, so the texts switch from
    // "splash" to "loader" while the display stays up.
    loadingComponents->CycleTexts(state == State::PostAuth ? "loader" : "splash");
    loadingComponents->Tips().StartDisplay();
}

void SplashView::SetSliderPercent(float percent) { loadingComponents->SetProgress(percent); }
