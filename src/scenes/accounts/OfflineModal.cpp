/*
 * Leads the player from the offline notice through an attempt to connect to its result, with
 * UpdateState switching content, title and closability together. An attempt either signs in anew
 * or refreshes the token, and both ways end in the same callback. What closing does depends on the
 * last attempt: the caller's callback, or OnReAuth after a new sign-in.
 */
#include "scenes/accounts/OfflineModal.h"

#include "core/flow/keys/AccountKeys.h"
#include "services/analytics/QuizoraLogger.h"
#include "services/authentication/QzoAuthService.h"
#include "ui/ScreenKit.h"

template <> struct Describe<OfflineModal> {
    using Base = GenericModal;
    using Self = OfflineModal;
    static constexpr std::string_view name = "OfflineModal";
    static constexpr FieldList fields{Member<&Self::connectButton>, Member<&Self::tryAgainButton>,
                                      Member<&Self::closeButton>, Member<&Self::stateContent>, Member<&Self::title>};
};
template struct Registered<OfflineModal>;

void OfflineModal::Initialize(Data const& data) {
    source = data.Source;
    Owe(data.OnComplete);
    SetCloseAndBackButtonAction([this, onComplete = data.OnComplete] {
        // Only the lobby starts anew after a sign-in; elsewhere the flow that asked must go on.
        bool const startsAnew = fireReAuthTrigger && EventManager::Dispatcher().HasListener(EventKeys::OnReAuth);
        Answer(startsAnew ? EventManager::Action(EventKeys::OnReAuth) : onComplete);
    });
    connectButton->SetAction([this] { AttemptToReAuth(); });
    tryAgainButton->SetAction([this] { AttemptToReAuth(); });
    UpdateState(State::Offline);
    QuizoraLogger::UIEvent("connection_error_appear", EventData().SetSource(source));
}

void OfflineModal::UpdateState(State state) {
    constexpr char const* names[]{"offline", "connecting", "success", "failure"};
    // The enum's value picks both the name and the content object, so all three must keep one
    // order. Failure is 3: the fourth object shows, and the title key ends in "failure".
    auto const shown = static_cast<std::size_t>(state);
    for (std::size_t i = 0; i < stateContent.size(); ++i) stateContent[i]->SetActive(i == shown);
    bool const waiting = state == State::Connecting;
    closeButton->SetActive(!waiting);
    SetDismissability(waiting ? ModalDismissability::NotDismissable : ModalDismissability::Dismissable);
    // True only for a successful new sign-in; a refreshed token leaves it false, and so does the
    // Connecting state of another attempt.
    fireReAuthTrigger = attemptReAuth && state == State::Success;
    title->SetText(TranslationStore::GetText(std::string("offline_modal.title.") + names[shown]));
    if (state == State::Success || state == State::Failure)
        QuizoraLogger::UIEvent("connection_results_appear",
                               EventData().SetSource(source).SetStatus(state == State::Success ? "success" : "fail"));
}

void OfflineModal::AttemptToReAuth() {
    using Com::Tarv::Pelm::AuthRefreshStatus;
    UpdateState(State::Connecting);
    auto& account = QzoAuthService::Instance();
    account.InvalidateAuthToken(false);
    auto const end =
        WhileAlive(*this, [this](bool success) { UpdateState(success ? State::Success : State::Failure); });
    // Must be set before either call below, because UpdateState reads it when the attempt ends.
    attemptReAuth = !account.IsAuthenticated();
    if (attemptReAuth)
        account.ReattemptAuth([end] { end(true); }, [end] { end(false); });
    else
        account.RefreshAuthToken([end](AuthRefreshStatus status) { end(status == AuthRefreshStatus::Refreshed); });
}
