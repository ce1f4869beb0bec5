// The messages whose claim was sent, and not confirmed yet. They count as read, also after a restart: their file exists
// for as long as there are any.
#pragma once
#include "services/inbox/library/ClaimRecords.h"

namespace Com::Tarv::Inbox::PersistTools {

void LoadFromDisk();

void AddToQueue(InboxClaimRequest const& claimRequest);
void RemoveFromQueue(InboxClaimRequest const& claimRequest);

std::vector<std::string> const& UnfinalizedReadMessageIds();
bool IsUnfinalized(std::string const& messageId);

}
