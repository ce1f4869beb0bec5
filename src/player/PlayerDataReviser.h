// Makes the changes that the server asks for: gifts and corrections by the team, rewards for invited friends. Each is
// made exactly once: its id is stored together with its effect, and told to the server with the next upload.
#pragma once
#include "data/sync/RemotePlayerDataManager.h"

namespace Model {
class User;
}

namespace PlayerDataReviser {

using Revisions = OrderedMap<std::string, RemotePlayerDataManager::InventoryRevision>;

// All of them, at the sign-in and on the way to the lobby. True when a record was rewritten: the stores must read
// again.
bool ApplyRevisions(Revisions& revisions, Model::User& user);
// At any time, but only what can wait in the mailbox.
void ApplyMailRevisions(Revisions& revisions, Model::User& user);

// What was made here and not yet confirmed by an upload.
std::vector<std::string> AppliedRevisions();
// An upload has told the server of these.
void ClearAppliedRevisions(std::vector<std::string> const& ids);

}
