/*
 * Runs the help dialog, which has a first page with choices and a form to write to support. Both
 * pages go through ShowPage and share one button, which opens the form on the first and sends the
 * message on the second. Each page is given a close callback, and the form's either leaves the
 * dialog or leads back to the first page. Sending checks the input, locks the button and waits for
 * an answer. formNumber rises with each page shown and on closing, so an answer that comes late
 * can be told from one for the form on view.
 */
#include "lobby/support/screens/SupportModal.h"

#include "core/device/Android.h"
#include "core/texts/Utf8.h"
#include "data/settings/ABTests.h"
#include "engine/controls/InputField.h"
#include "lobby/tutorial/screens/GameHostDisplay.h"
#include "ui/ScreenKit.h"
#include "ui/dialogs/ConfirmationModalData.h"
#include "ui/instantiators/PrefabInstantiator.h"
#include "ui/widgets/DropdownMenuWithTitle.h"

template <> struct Describe<SupportModal> {
    using Base = GenericModal;
    static constexpr std::string_view name = "SupportModal";
    static constexpr FieldList fields{
        Member<&SupportModal::ftueExpertInstantiator>,
        Member<&SupportModal::gameHostInstantiator>,
        Member<&SupportModal::frame>,
        Member<&SupportModal::optionsContainer>,
        Member<&SupportModal::contactUsContainer>,
        Member<&SupportModal::contactUsButton>,
        Member<&SupportModal::faqButton>,
        Member<&SupportModal::email>,
        Member<&SupportModal::message>,
        Member<&SupportModal::category>,
        Member<&SupportModal::promptText>,
        Member<&SupportModal::versionText>,
        Member<&SupportModal::optionsHeight>,
        Member<&SupportModal::contactUsHeight>,
    };
};
template struct Registered<SupportModal>;

namespace {
// The prefix is added here, so callers pass "failure.title" for "support.failure.title".
std::string SupportText(std::string const& key) { return TranslationStore::GetText("support." + key); }

void TellPlayer(std::string const& titleKey, std::string const& descriptionKey) {
    EventManager::Trigger(EventKeys::ShowConfirmationModal,
                          {.Title = SupportText(titleKey), .Description = SupportText(descriptionKey)});
}
}

void SupportModal::Initialize(Data const& data) {
    InstantiateHelperCharacter();
    versionText->SetText(TranslationStore::Format("splash.version_id", {Tarv::Platform::Android::AppVersion()}));
    faqButton->SetAction(Utilities::SupportPlatformHelper::OpenFAQ);
    SetupCategories(data);
    message->SetValueQuietly("");
    // The modal may be initialized again, and without this the listeners would pile up.
    message->Changed().Clear();
    message->Changed().Add(*this, [this](std::string const&) { UpdateSendButton(); });

    Callback const close = [this, onClose = data.OnClose] {
        // Counted up before the dismissal, so that an answer still under way no longer acts on
        // this form.
        ++formNumber;
        Dismiss(onClose);
    };
    data.OpenContactUsSection ? ShowContactUsContainer(close) : ShowOptionContainer(close);
}

void SupportModal::InstantiateHelperCharacter() {
    using namespace ABTestsNonBoolean;
    bool const expert = IsState(HOST_PORTRAIT, HOST_PORTRAIT_STATE_USE_EXPERT);
    // Both holders are set on each call, so one figure shows whatever an earlier call left behind.
    ftueExpertInstantiator->Owner().SetActive(expert);
    gameHostInstantiator->Owner().SetActive(!expert);
    if (expert)
        ftueExpertInstantiator->Instantiate();
    else
        gameHostInstantiator->Instantiate<GameHostDisplay>()->SetImage(GameHost::OrwenHalbrecht,
                                                                       GameHostPose::HeadAndShoulders);
}

void SupportModal::SetupCategories(Data const& data) {
    std::vector<Dropdown::Option> options;
    // The options must stay in the order of the enum, because the place chosen in the list is
    // later sent as the category's number. CategoryBug takes its label from "support.categorybug".
    for (auto const& [value, name] : Names<Utilities::SupportPlatformHelper::HelpCategories>::entries)
        options.push_back({SupportText(Utf8::ToLower(name)), nullptr});
    category->DropdownComponent().SetOptions(std::move(options));
    category->Initialize(SupportText("category_placeholder"));
    // The dropdown's values lie one above the enum's, with the title ahead of the categories:
    // CategoryIap is 2 and selects 3. SubmitAction reads the rectified value for the way back.
    if (data.DefaultCategory) category->DropdownComponent().SetValue(static_cast<int>(*data.DefaultCategory) + 1);
}

void SupportModal::ShowOptionContainer(Callback close) {
    ShowPage(false, close);
    // The form may have left the shared button disabled, for instance with an empty message, so it
    // is enabled again here.
    contactUsButton->SetInteractable(true);
    contactUsButton->SetLabel(TranslationStore::GetText("contact_us"));
    // Closing a form that was opened from here returns to this page, with the first close callback
    // still in hand. A form that Initialize opens directly gets that callback itself and leaves
    // the dialog.
    contactUsButton->SetAction(
        [this, close] { ShowContactUsContainer([this, close] { ShowOptionContainer(close); }); });
}

void SupportModal::ShowContactUsContainer(Callback close) {
    ShowPage(true, close);
    // Must follow ShowPage, which resets the sending flag that the button's state is read from.
    UpdateSendButton();
    contactUsButton->SetAction([this, close] { SubmitAction(close); });
}

void SupportModal::ShowPage(bool form, Callback close) {
    // A new number even for the same page: an answer to a message sent before going back and forth
    // must not clear or unlock the new form.
    ++formNumber;
    sending = false;
    promptText->SetText(SupportText(form ? "modal_contact_us_body" : "modal_main_body"));
    contactUsContainer->SetActive(form);
    optionsContainer->SetActive(!form);
    frame->Transform().SetHeight(form ? contactUsHeight : optionsHeight);
    SetCloseAndBackButtonAction(std::move(close));
}

void SupportModal::UpdateSendButton() {
    contactUsButton->SetInteractable(!sending && !message->Value().empty());
    contactUsButton->SetLabel(SupportText(sending ? "sending" : "send"));
}

bool SupportModal::VerifyEmail(std::string_view address) {
    std::size_t const at = address.find('@', 1);
    return at != address.npos && address.find('.', at + 2) < address.size() - 1;
}

void SupportModal::SubmitAction(Callback const& close) {
    bool const hasEmail = VerifyEmail(email->Value()), hasCategory = category->SelectedValueIsNotTitle();
    if (!hasEmail || !hasCategory)
        return TellPlayer("error_title", hasEmail      ? "missing_category"
                                         : hasCategory ? "missing_email"
                                                       : "missing_email_and_category");

    // Set before the request goes out, so the button is disabled and a second press cannot open
    // the same case again.
    sending = true;
    UpdateSendButton();
    // Holds a reference that can be tested and the number at the time of sending, since the dialog
    // may be gone or on another page when the answer comes.
    auto const stillOpen = [self = Ref(*this), number = formNumber] { return self && self->formNumber == number; };
    Utilities::SupportPlatformHelper::SendSupportMessage(
        category->RectifiedSelectedValue(), message->Value(), email->Value(),
        [self = Ref(*this), stillOpen, close] {
            if (stillOpen()) self->OnMessageSent(close);
        },
        // Also who has left the form must know that nobody will answer.
        [self = Ref(*this), stillOpen] {
            if (stillOpen()) self->OnMessageFailed();
            TellPlayer("failure.title", "failure.description");
        });
}

// Empties the form and hides the dialog behind the thanks. Either way out of the confirmation runs
// the same step, which then closes the form.
void SupportModal::OnMessageSent(Callback const& close) {
    message->SetValueQuietly("");
    Hide();
    auto const leave = [self = Ref(*this), close] {
        if (!self) return;
        int const number = self->formNumber;
        // If close leads to the first page, the number has changed and the options are active, so
        // the hidden dialog is shown again. If it leaves a form that was opened directly, the
        // options are inactive and the dialog stays hidden.
        close();
        // Closing may lead back to the first page instead of out of the dialog.
        if (self->formNumber != number && self->optionsContainer->ActiveSelf()) self->UnHide();
    };
    EventManager::Trigger(EventKeys::ShowConfirmationModal, {.Title = SupportText("confirmation.title"),
                                                             .Description = SupportText("confirmation.description"),
                                                             .OnCancel = leave,
                                                             .OnOk = leave,
                                                             .OkButtonText = SupportText("confirmation.button")});
}

// The text stays in the field, so the player can send it again.
void SupportModal::OnMessageFailed() {
    sending = false;
    UpdateSendButton();
}
