/*
 * Turns a button's command into a single mailbox message, with the popup's read mark as the guard
 * against a second one.
 */
#include "lobby/popups/InboxPopupGift.h"

#include "core/numbers/Numbers.h"
#include "core/texts/StringExtensions.h"
#include "data/local/Transaction.h"
#include "rewards/mailbox/MailboxMessageStore.h"
#include "services/inbox/PlayerInboxReadMessageStore.h"

namespace ReadMessages = Services::Inbox::PlayerInboxReadMessageStore;

bool InboxPopupGift::Grant(std::string_view command, std::string const& msgId) {
    auto const parts = StringExtensions::Split(command, '.');
    if (parts.size() != 3 || !ItemStore::Contains(parts[1])) return false;
    auto const quantity = ReadNumber<int>(parts[2]);
    // A message without an id could not be marked as read, so it grants nothing.
    if (!quantity || *quantity <= 0 || msgId.empty() || ReadMessages::MessageHasBeenRead(msgId)) return false;

    // Mark and gift share one transaction, so that neither is stored without the other.
    Com::Tarv::Sqlite::Transaction transaction;
    ReadMessages::MarkMessageRead(msgId);
    MailboxMessageStore::AddNewMessage(Model::MailboxMessage::NewAdminGrantItem(std::string(parts[1]), *quantity, ""));
    transaction.Commit();
    return true;
}
