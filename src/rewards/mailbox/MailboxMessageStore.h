// The player's mailbox. It holds 40 messages; a new one takes the place of one that was read. When all are unread, one
// without a reward gives way, or else the oldest, which is paid and shown before.
#pragma once
#include "rewards/mailbox/MailboxMessage.h"

namespace MailboxMessageStore {

using Message = std::shared_ptr<Model::MailboxMessage>;
inline constexpr int MAX_MESSAGES = 40;

void Load(bool force = false);
void Unload();

// Stores the message and tells everybody that there is new mail.
void AddNewMessage(Message message);
// The place that a new message takes.
std::string GetAvailableReference();

std::vector<Message> All();
std::vector<Message> AllValid();
int Count();
// None when the mailbox is empty.
Message GetLatest();

int UnseenCount();
// A letter that waits for its event is not in the list yet, and is news when it comes.
void MarkAllSeen();

}
