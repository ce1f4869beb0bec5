// Asks whether ads may fit the player. Only its two buttons lead on.
#pragma once
#include "services/consent/AdConsent.h"
#include "ui/dialogs/GenericModal.h"

class Text;

class AdConsentPopup : public GenericModal {
public:
    using Data = AdConsentPopupData;

    void Initialize(Data const& data);

private:
    friend struct Describe<AdConsentPopup>;

    void Fill();

    Ref<JButton> btnOptIn;
    Ref<JButton> btnOptOut;
    Ref<JButton> btnLearnMore;
    Ref<Text> txtHeader;
    Ref<Text> txtBody;
    Ref<Text> txtConfirm;
    Ref<Text> txtOptOutDetails;
};
