// The player's settings: sound, music, notifications, fast mode, accounts, language, help and the legal pages.
#pragma once
#include "core/flow/EventKey.h"
#include "ui/dialogs/GenericModal.h"

class Dropdown;
namespace Com::Tarv::Pelm {
class IAuthProvider;
}

class SettingsModal : public GenericModal {
public:
    void Initialize();

protected:
    void OnCreate() override;

private:
    friend struct Describe<SettingsModal>;
    using Provider = Com::Tarv::Pelm::IAuthProvider;

    void SetUpToggles();
    // The button's action keeps both functions, so they must not refer to locals of the caller.
    void SetUpToggle(JButton& toggle, std::function<bool()> isOn, std::function<void(bool)> turn);
    void SetUpAuthButtons();
    // One of secondProviders must lead back to the game before the player can sign out of this
    // provider.
    void SetUpAuthButton(JButton& button, Provider& provider, std::vector<Provider*> const& secondProviders);
    void SetupLanguageSection();
    void ShowLanguageConfirmationModal(int index);
    void OnLanguageChangeCancelled();

    // The icon of a switch that is on. The next one is for off.
    std::shared_ptr<Sprite const> enabledButtonSprite;
    std::shared_ptr<Sprite const> disabledButtonSprite;
    Ref<JButton> toggleSound;
    Ref<JButton> toggleMusic;
    Ref<JButton> toggleNotifications;
    Ref<JButton> toggleFastMode;
    Ref<JButton> facebookButton;
    Ref<JButton> gamePlatformButton;
    Ref<JButton> appleSigninButton;
    Ref<Dropdown> languageDropDown;
    Ref<JButton> supportFAQsButton;
    Ref<JButton> contactUsButton;
    Ref<JButton> termsOfServiceButton;
    Ref<JButton> privacyPolicyButton;
    Ref<JButton> adPartnersButton;
    Ref<JButton> forgetMeButton;
    // Its height follows the number of active children of accounts.
    Ref<SceneObject> frame;
    Ref<SceneObject> accounts;
    // Height of the frame with no account row shown. Each shown row adds accountHeight.
    float heightWithoutAccounts = 0;
    float accountHeight = 0;

    // Language keys in the order of the drop-down. The first is the current language.
    std::vector<std::string> supportedLangsInDisplayOrder;
};

namespace EventKeys {
inline constexpr EventKey<> ShowSettingsModal{"ShowSettingsModal"};
}
