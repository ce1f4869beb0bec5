/*
 * Keeps one inbox for the signed-in player and replaces it with each Initialize.
 */
#include "services/inbox/QuizoraInboxService.h"

#include "core/web/ServiceConfig.h"
#include "services/inbox/library/Inbox.h"
#include "services/inbox/library/SystemMessages.h"
#include "services/inbox/proto/user_system_message_response.pb.h"

namespace Services::Inbox {

void QuizoraInboxService::Initialize() {
    // Hands over an empty list in place of the last player's messages, before the new inbox
    // exists.
    Com::Tarv::Inbox::SystemMessages::GetUnreadSuccess({});
    inbox = std::make_shared<Com::Tarv::Inbox::Inbox>(std::make_unique<ServiceConfig>("/inbox"));
}

void QuizoraInboxService::RetrieveInboxMessages() { inbox->GetMessages(true, {}, {}); }

void QuizoraInboxService::MarkMessageRead(std::string const& msgId) {
    // Fetches again once the mark is confirmed, unless this inbox has been replaced by then.
    inbox->MarkAsRead(msgId, WhileAlive(*inbox, [this] { RetrieveInboxMessages(); }), {});
}

}
