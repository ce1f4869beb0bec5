/*
 * Fills the dialog afresh for each request. Since one dialog serves them all, every optional part
 * is set both when it is wanted and when it isn't, or it would linger from the request before.
 * Closing and OK both leave through Answer.
 */
#include "ui/dialogs/ConfirmationModal.h"

#include "ui/ScreenKit.h"
#include "ui/instantiators/PrefabInstantiator.h"

template <> struct Describe<ConfirmationModal> {
    using Base = GenericModal;
    static constexpr std::string_view name = "ConfirmationModal";
    static constexpr FieldList fields{
        Member<&ConfirmationModal::frame>,        Member<&ConfirmationModal::iconInstantiator>,
        Member<&ConfirmationModal::okButton>,     Member<&ConfirmationModal::overlayButton>,
        Member<&ConfirmationModal::okButtonText>, Member<&ConfirmationModal::description>,
        Member<&ConfirmationModal::title>,
    };
};
template struct Registered<ConfirmationModal>;

static constexpr float heightOfTexts = 272;
static constexpr float heightOfIcon = 150;
static constexpr float heightOfButton = 112;

// One callback goes to both ways out. If it is empty, OnOk is empty too, and the dialog has no OK
// button.
ConfirmationModalData ConfirmationModalData::Saying(std::string const& key, Callback onClosed) {
    return {.Title = TranslationStore::GetText(key + ".title"),
            .Description = TranslationStore::GetText(key + ".description"),
            .OnCancel = onClosed,
            .OnOk = onClosed};
}

void ConfirmationModal::Initialize(Data const& data) {
    title->SetText(data.Title);
    description->SetText(data.Description);
    // If another message takes this one's place before the player answers, OnCancel is what still
    // has to run.
    Owe(data.OnCancel);
    SetCloseAndBackButtonAction([this, onCancel = data.OnCancel] { Answer(onCancel); });

    // A question is not answered by a stray tap beside the dialog.
    overlayButton->SetInteractable(!data.OnOk);
    okButton->SetActive(bool(data.OnOk));
    okButton->SetAction([this, onOk = data.OnOk] { Answer(onOk); });
    okButtonText->SetText(data.OkButtonText ? *data.OkButtonText : TranslationStore::GetText("ok"));

    bool const hasIcon = !data.IconReference.empty();
    iconInstantiator->Owner().SetActive(hasIcon);
    if (hasIcon) PutIconInto(*iconInstantiator, data.IconReference);
    // Texts alone take 272, with the button 384, with the icon 422, and with both 534.
    frame->Transform().SetHeight(heightOfTexts + (hasIcon ? heightOfIcon : 0) + (data.OnOk ? heightOfButton : 0));
}
