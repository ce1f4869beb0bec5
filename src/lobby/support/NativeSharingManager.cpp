/*
 * Copies a text or the invitation link to the clipboard, tells the player how that went, and hands
 * the same outcome to the caller. The logger function at the end takes that result and can serve
 * as the callback.
 */
#include "lobby/support/NativeSharingManager.h"

#include "core/flow/EventManager.h"
#include "data/settings/SettingsStore.h"
#include "engine/services/Clipboard.h"
#include "services/analytics/QuizoraLogger.h"
#include "services/authentication/QzoAuthService.h"
#include "services/language/records/Translation.h"
#include "ui/dialogs/ConfirmationModalData.h"

namespace {
// The id is added only for a player who has signed in: id 42 gives the link plus "?label=42". The
// setting must therefore hold a link without a query of its own.
std::string InvitationLink() {
    auto const& account = QzoAuthService::Instance();
    return SettingsStore::GetString(Model::Settings::NATIVE_SHARING_URL).value_or("") +
           (account.IsAuthenticated() ? "?label=" + account.UserId() : "");
}
}

void NativeSharingManager::Share(std::string const& location, std::function<void(Result const&)> const& callback,
                                 std::optional<std::string> const& body) {
    // An empty body still counts as a body and is copied as it is; only a missing one brings in
    // the link.
    bool const copied = Clipboard::SetText(body ? *body : InvitationLink());
    EventManager::Trigger(EventKeys::ShowConfirmationModal,
                          {.Title = TranslationStore::GetText("share.title"),
                           .Description = TranslationStore::GetText(copied ? "share.copied" : "share.failed"),
                           .OnOk = [] {}});
    // Runs right after the dialog is asked for, without waiting for OK. "sent" means no more than
    // that the text was copied.
    SafeInvoke(callback, Result{copied ? "sent" : "failed", "unknown", location});
}

void QuizoraLogger::LogNativeShareResult(NativeSharingManager::Result const& result) {
    UIEvent("invite_sent", EventData().SetType(result.Platform).SetStatus(result.Message).SetLocation(result.Location));
}
