#include "ui/dialogs/ConfirmationModal.h"

#include "ui/ScreenKit.h"

template <> struct Describe<ConfirmationModal> {
    using Base = GenericModal;
    static constexpr std::string_view name = "ConfirmationModal";
    static constexpr std::tuple fields{
        Field{"iconContainer", &ConfirmationModal::iconContainer},
        Field{"okButton", &ConfirmationModal::okButton},
        Field{"overlayButton", &ConfirmationModal::overlayButton},
        Field{"okButtonText", &ConfirmationModal::okButtonText},
        Field{"description", &ConfirmationModal::description},
        Field{"title", &ConfirmationModal::title},
    };
};
template struct Registered<ConfirmationModal>;

void ConfirmationModal::Initialize(Data const& data) {
    title->SetText(data.Title);
    description->SetText(data.Description);
    SetCloseAndBackButtonAction([this, onCancel = data.OnCancel] { Dismiss(onCancel); });

    // A question is not answered by a stray tap beside the dialog.
    overlayButton->SetInteractable(!data.OnOk);
    okButton->SetActive(bool(data.OnOk));
    okButton->SetAction([this, onOk = data.OnOk] { Dismiss(onOk); });
    okButtonText->SetText(data.OkButtonText ? *data.OkButtonText : TranslationStore::GetText("ok"));
    ShowIcon(data.IconReference);
}

void ConfirmationModal::ShowIcon(std::string const& itemReference) {
    iconContainer->SetActive(!itemReference.empty());
    // Not yet: kit. ItemIconHelper::SetIcon would put the item's icon here.
}
