// Help: a first page that leads to the help pages or on to a form, and the form that sends a case to the support.
#pragma once
#include "lobby/support/SupportModalData.h"
#include "ui/dialogs/GenericModal.h"

class InputField;
namespace Utilities {
class PrefabInstantiator;
}
namespace View {
class DropdownMenuWithTitle;
}

class SupportModal : public GenericModal {
public:
    using Data = SupportModalData;
    void Initialize(Data const& data);

    // Something, an at sign, something, a dot, something.
    static bool VerifyEmail(std::string_view address);

private:
    friend struct Describe<SupportModal>;

    void InstantiateHelperCharacter();
    void SetupCategories(Data const& data);
    void ShowOptionContainer(Callback close);
    void ShowContactUsContainer(Callback close);
    void ShowPage(bool form, Callback close);
    void UpdateSendButton();

    void SubmitAction(Callback const& close);
    void OnMessageSent(Callback const& close);
    void OnMessageFailed();

    Ref<Utilities::PrefabInstantiator> ftueExpertInstantiator;
    Ref<Utilities::PrefabInstantiator> gameHostInstantiator;
    Ref<SceneObject> frame;
    Ref<SceneObject> optionsContainer;
    Ref<SceneObject> contactUsContainer;
    Ref<JButton> contactUsButton; // sends, on the form
    Ref<JButton> faqButton;
    Ref<InputField> email;
    Ref<InputField> message;
    Ref<View::DropdownMenuWithTitle> category;
    Ref<Text> promptText;
    Ref<Text> versionText;
    float optionsHeight = 0;
    float contactUsHeight = 0;

    bool sending = false;
    int formNumber = 0; // an answer counts only for the form that is still open
};
