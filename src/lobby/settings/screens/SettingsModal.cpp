/*
 * Connects the controls of the settings dialog to the services that hold the state. Initialize
 * binds the switches, links, account buttons and language list, and the help and legal links only
 * trigger events. The account buttons are worked out anew on each AuthUpdate. A language is
 * changed only after a confirmation dialog, and on cancel the list returns to the current one.
 */
#include "lobby/settings/screens/SettingsModal.h"

#include "core/device/DeviceInformation.h"
#include "core/flow/keys/AccountKeys.h"
#include "data/settings/ABTests.h"
#include "engine/controls/Dropdown.h"
#include "engine/services/Preferences.h"
#include "lobby/languages/LanguageUpdater.h"
#include "lobby/support/SupportModalData.h"
#include "match/ModeFactory.h"
#include "player/accounts/PIIScrubHelper.h"
#include "services/analytics/reports/LobbyReports.h"
#include "services/authentication/QzoAuthService.h"
#include "services/authentication/StandAloneAuthHelper.h"
#include "services/language/LanguageService.h"
#include "services/language/LocaleManager.h"
#include "services/notifications/LocalNotificationManager.h"
#include "ui/ScreenKit.h"
#include "ui/dialogs/ConfirmationModalData.h"
#include "ui/sound/SoundManager.h"

template <> struct Describe<SettingsModal> {
    using Base = GenericModal;
    static constexpr std::string_view name = "SettingsModal";
    static constexpr FieldList fields{
        Member<&SettingsModal::enabledButtonSprite>,
        Member<&SettingsModal::disabledButtonSprite>,
        Member<&SettingsModal::toggleSound>,
        Member<&SettingsModal::toggleMusic>,
        Member<&SettingsModal::toggleNotifications>,
        Member<&SettingsModal::toggleFastMode>,
        Member<&SettingsModal::facebookButton>,
        Member<&SettingsModal::gamePlatformButton>,
        Member<&SettingsModal::appleSigninButton>,
        Member<&SettingsModal::languageDropDown>,
        Member<&SettingsModal::supportFAQsButton>,
        Member<&SettingsModal::contactUsButton>,
        Member<&SettingsModal::termsOfServiceButton>,
        Member<&SettingsModal::privacyPolicyButton>,
        Member<&SettingsModal::adPartnersButton>,
        Member<&SettingsModal::forgetMeButton>,
        Member<&SettingsModal::frame>,
        Member<&SettingsModal::accounts>,
        Member<&SettingsModal::heightWithoutAccounts>,
        Member<&SettingsModal::accountHeight>,
    };
};
template struct Registered<SettingsModal>;

void SettingsModal::OnCreate() {
    // Subscribed here and not in SetupLanguageSection, so that filling the list again adds no
    // second handler.
    languageDropDown->Changed().Add(*this, [this](int index) { ShowLanguageConfirmationModal(index); });
}

void SettingsModal::Initialize() {
    SetCloseAndBackButtonAction([this] { Dismiss(); });
    SetUpToggles();

    supportFAQsButton->SetAction(EventManager::Action(EventKeys::ShowSupportFAQ));
    contactUsButton->SetAction(EventManager::Action(
        EventKeys::ContactSupport, std::make_shared<SupportModalData>(SupportModalData{.OpenContactUsSection = true})));
    privacyPolicyButton->SetAction(EventManager::Action(EventKeys::ShowPrivacyPolicy));
    termsOfServiceButton->SetAction(EventManager::Action(EventKeys::ShowTermsOfService));
    adPartnersButton->SetAction(EventManager::Action(EventKeys::ShowAdPartners));
    forgetMeButton->SetAction(PIIScrubHelper::ScrubPII);

    // SignIn and SignOut below give no callback to this dialog, so it relies on this event to
    // redraw the account buttons.
    Listen(EventKeys::AuthUpdate, [this] { SetUpAuthButtons(); });
    SetUpAuthButtons();
    SetupLanguageSection();
}

// Switches.

void SettingsModal::SetUpToggles() {
    SetUpToggle(*toggleSound, SoundManager::SoundEnabled, SoundManager::SetSoundEnabled);
    SetUpToggle(*toggleMusic, SoundManager::MusicEnabled, SoundManager::SetMusicEnabled);

    toggleNotifications->SetActive(!Com::Tarv::ServicesPlugin::NativeAndroid::IsGooglePlayForPC());
    // With nothing stored, the default of 1 counts as on. The bool is stored as 1 or 0, which is
    // what the getter compares with.
    SetUpToggle(
        *toggleNotifications, [] { return Preferences::GetInt(LocalNotifications::NotificationsSetting, 1) == 1; },
        [](bool on) { Preferences::SetInt(LocalNotifications::NotificationsSetting, on); });

    // Both lambdas take a copy of the key, since they outlive this method.
    std::string const fastMode = Game::ModeFactory::StreamLadderFastModePlayerPrefReference();
    toggleFastMode->SetActive(ABTests::IsActive(ABTests::STREAMLINED_MONEY_LADDER_TOGGLE));
    SetUpToggle(
        *toggleFastMode, [fastMode] { return Preferences::GetInt(fastMode, 1) == 1; },
        [fastMode](bool on) {
            Preferences::SetInt(fastMode, on);
            QuizoraLogger::UIEvent("fast_mode_button_click", EventData().SetStatus(on ? "on" : "off"));
        });
}

// The state is always asked from isOn and not remembered here. If the setting is off, a tap runs
// turn(true), isOn then gives true, "toggle-on" plays and the enabled sprite appears. If turn had
// no effect, the icon would keep showing the old state.
void SettingsModal::SetUpToggle(JButton& toggle, std::function<bool()> isOn, std::function<void(bool)> turn) {
    auto const show = [this, &toggle, isOn] { toggle.SetIcon(isOn() ? enabledButtonSprite : disabledButtonSprite); };
    show();
    toggle.SetAction([=] {
        turn(!isOn());
        SoundManager::PlaySound(isOn() ? "toggle-on" : "toggle-off");
        Preferences::Save();
        show();
    });
}

// Accounts.

void SettingsModal::SetUpAuthButtons() {
    using namespace AuthProvidersHolder;
    SetUpAuthButton(*appleSigninButton, Apple(), {&Facebook(), &Native()});
    SetUpAuthButton(*facebookButton, Facebook(), {&Native(), &Apple()});
    SetUpAuthButton(*gamePlatformButton, Native(), {&Facebook()});
    // Has to follow the three calls above, as they show or hide the buttons. With a base height of
    // 600 and 90 for each account, two rows shown make 780.
    auto const shown = std::ranges::count_if(accounts->Children(), [](auto const& row) { return row->ActiveSelf(); });
    frame->Transform().SetHeight(heightWithoutAccounts + static_cast<float>(shown) * accountHeight);
}

// Leaves the button hidden if the platform does not offer the provider, as a connect button if the
// player is not signed in, and otherwise as a sign-out button that may be hidden too.
void SettingsModal::SetUpAuthButton(JButton& button, Provider& provider,
                                    std::vector<Provider*> const& secondProviders) {
    button.SetActive(provider.ValidForPlatform());
    if (!provider.ValidForPlatform()) return;
    auto const& account = QzoAuthService::Instance();
    bool const signedIn = account.AuthenticatedWith(provider);
    button.SetLabel(
        TranslationStore::GetText((signedIn ? "auth.signout." : "auth.connect.") + provider.ProviderName()));

    if (!signedIn)
        return button.SetAction([self = Ref(*this), &provider] {
            // A provider that is not yet authenticated goes through SignIn. One that already is
            // goes straight to LoginExternal.
            if (!provider.Authenticated()) return StandAloneAuthHelper::SignIn(provider);
            // The answer may come after the dialog is gone, hence the Ref that is checked before
            // use.
            provider.LoginExternal([self](auto) {
                if (self) self->SetUpAuthButtons();
            });
        });

    // Nobody signs out of the only social account that leads back to his game.
    auto const leadsBack = [&](Provider const* other) {
        return other->ValidForPlatform() && account.IsFullyAuthValidated(*other);
    };
    // Signing out needs two accounts that lead back: this one and one from the list. With Facebook
    // alone the Facebook button is hidden; with a fully validated native account as well, it
    // shows. The Apple button is hidden whenever its account is signed in.
    button.SetActive(&provider != &AuthProvidersHolder::Apple() && leadsBack(&provider) &&
                     std::ranges::any_of(secondProviders, leadsBack));
    button.SetAction([&provider] { StandAloneAuthHelper::SignOut(provider); });
}

// Language.

void SettingsModal::SetupLanguageSection() {
    using namespace Services::Language::LanguageService;
    // The current language comes first, so index 0 stands for no change. With German in use and
    // English, German and French supported, the list reads German, English, French.
    supportedLangsInDisplayOrder = {LocaleManager::LangKey()};
    for (std::string_view const key : GetSupportedLangKeys())
        if (key != LocaleManager::LangKey()) supportedLangsInDisplayOrder.emplace_back(key);

    std::vector<Dropdown::Option> options;
    for (auto const& key : supportedLangsInDisplayOrder)
        options.push_back({GetDisplayNameForLang(key), Sprites::Find("settings/flag-" + key)});
    // The options and supportedLangsInDisplayOrder share one order, so an index from the list fits
    // both.
    languageDropDown->SetOptions(std::move(options));
    languageDropDown->SetValueQuietly(0);
}

// Only asks; the language changes in OnOk. The cancel handler is tied to the life of this dialog,
// while OnOk carries its own copy of the key and does not need the dialog.
void SettingsModal::ShowLanguageConfirmationModal(int index) {
    if (index == 0) return;
    auto const chosen = static_cast<std::size_t>(index);
    EventManager::Trigger(EventKeys::ShowConfirmationModal,
                          {.Title = TranslationStore::GetText("settings_modal.language"),
                           .Description = TranslationStore::Format("settings_modal.language_confirmation_body",
                                                                   {languageDropDown->Options().at(chosen).text}),
                           .OnCancel = WhileAlive(*this, [this] { OnLanguageChangeCancelled(); }),
                           .OnOk =
                               [langKey = supportedLangsInDisplayOrder.at(chosen)] {
                                   QuizoraLogger::LanguageModalDismiss(langKey, true);
                                   LanguageUpdater::SetLanguage(langKey);
                               },
                           .OkButtonText = TranslationStore::GetText("confirm")});
}

// Logs the language that stays, then puts the list back on it, as it still shows the player's
// pick.
void SettingsModal::OnLanguageChangeCancelled() {
    QuizoraLogger::LanguageModalDismiss(LocaleManager::LangKey(), false);
    languageDropDown->SetValueQuietly(0);
}
