/*
 * Shows the consent question in the device's language and passes the answer to Krev::AdConsent
 * before it dismisses itself. The texts at hand are shown at once and filled in again when the
 * check for new ones calls back.
 */
#include "scenes/accounts/AdConsentPopup.h"

#include "core/web/BrowserPage.h"
#include "ui/ScreenKit.h"

template <> struct Describe<AdConsentPopup> {
    using Base = GenericModal;
    using Self = AdConsentPopup;
    static constexpr std::string_view name = "AdConsentPopup";
    static constexpr FieldList fields{
        Member<&Self::btnOptIn>, Member<&Self::btnOptOut>,  Member<&Self::btnLearnMore>,     Member<&Self::txtHeader>,
        Member<&Self::txtBody>,  Member<&Self::txtConfirm>, Member<&Self::txtOptOutDetails>,
    };
};
template struct Registered<AdConsentPopup>;

void AdConsentPopup::Initialize(Data const& data) {
    // The empty action leaves close and back without effect, so the question can't be skipped.
    SetCloseAndBackButtonAction([] {});
    auto const answer = [this, onClosed = data.OnClosed](bool granted) {
        Krev::AdConsent::Answer(granted);
        Dismiss(onClosed);
    };
    btnOptIn->SetAction([answer] { answer(true); });
    btnOptOut->SetAction([answer] { answer(false); });
    Fill();
    Krev::AdConsent::CheckForNewTexts(WhileAlive(*this, [this] { Fill(); }));
}

void AdConsentPopup::Fill() {
    auto const texts = Krev::AdConsent::Texts();
    auto const& shown = texts.In(Krev::AdConsent::DeviceLanguage());
    txtHeader->SetText(shown.header);
    txtBody->SetText(shown.body);
    txtConfirm->SetText(shown.confirmText);
    txtOptOutDetails->SetText(shown.optOutDetails);
    btnOptIn->SetLabel(shown.optInText);
    btnOptOut->SetLabel(shown.optOutText);
    btnLearnMore->SetLabel(shown.learnMoreText);
    // The link is copied, as the texts are local to this call. Each refill replaces the action, so
    // link and label stay in step.
    btnLearnMore->SetAction([link = shown.learnMoreLink] { OpenBrowserPage(link); });
}
