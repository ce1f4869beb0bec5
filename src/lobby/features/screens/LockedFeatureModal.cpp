/*
 * Fills the dialog from one feature and, through the go button, closes it and hands over to the
 * feature's own screen if something listens for it. `Initialize` sets texts, icons, panels and
 * button actions; `GoToFeature` decides who runs `OnFeatureSubviewClosed`, the dialog or the
 * screen.
 */
#include "lobby/features/screens/LockedFeatureModal.h"

#include "ui/ScreenKit.h"
#include "ui/buttons/JButton.h"

template <> struct Describe<LockedFeatureModal> {
    using Base = GenericModal;
    using Self = LockedFeatureModal;
    static constexpr std::string_view name = "LockedFeatureModal";
    static constexpr FieldList fields{
        Member<&Self::featureTopIcons>, Member<&Self::featureContentIcons>,
        Member<&Self::title>,           Member<&Self::topIcon>,
        Member<&Self::contentIcon>,     Member<&Self::unlockInfo>,
        Member<&Self::contentInfo>,     Member<&Self::goButton>,
        Member<&Self::closeButton>,     Member<&Self::lockedPanel>,
        Member<&Self::comingSoonPanel>,
    };
};
template struct Registered<LockedFeatureModal>;

void LockedFeatureModal::Initialize(Data const& data, Callback closeAction) {
    auto const& feature = *data.Feature;
    title->SetText(feature.Name());
    topIcon->SetSprite(featureTopIcons->Get(feature.Reference));
    contentIcon->SetSprite(featureContentIcons->Get(feature.Reference));
    unlockInfo->SetText(feature.UnlockText());
    contentInfo->SetText(feature.Description());

    // This way out runs `OnFeatureSubviewClosed` alone; `closeAction` belongs to the go button.
    SetCloseAndBackButtonAction([this, goOn = data.OnFeatureSubviewClosed] { Dismiss(goOn); });
    // The lambda copies `data` and `closeAction`, because both are references that may be gone
    // when the player taps.
    goButton->SetAction([=, this] { GoToFeature(data, closeAction); });
    goButton->SetActive(feature.Available());
    closeButton->SetActive(!feature.Available());
    // A disabled feature shows the coming-soon panel even if it is locked too, so the two panels
    // never appear together.
    lockedPanel->SetActive(feature.Enabled && !feature.Unlocked());
    comingSoonPanel->SetActive(!feature.Enabled);
}

void LockedFeatureModal::GoToFeature(Data const& data, Callback const& closeAction) {
    std::string const& key = data.Feature->EventKey;
    bool const hasScreen = !key.empty() && EventManager::Dispatcher().HasListener(EventKey<Callback>::Named(key));
    // With a screen, `goOn` stays empty and the callback goes to `OnIntroduction` instead, so it
    // isn't run twice.
    Dismiss([closeAction, goOn = hasScreen ? Callback() : data.OnFeatureSubviewClosed] {
        SafeInvoke(closeAction);
        SafeInvoke(goOn);
    });
    if (hasScreen) SafeInvoke(data.Feature->OnIntroduction(data.OnFeatureSubviewClosed));
}
