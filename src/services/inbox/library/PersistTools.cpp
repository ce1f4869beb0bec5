/*
 * Keeps one list of message ids in memory for the current run and copies it to a file as JSON.
 * Loading, adding and removing all work on that list, which holds no id twice, and the file is
 * touched only when a claim has changed the list. Errors of the file are logged and not passed on.
 */
#include "services/inbox/library/PersistTools.h"

#include "core/collections/JsonPayload.h"
#include "engine/frame/RunState.h"
#include "engine/services/DataFolder.h"
#include "engine/services/Log.h"
#include "engine/services/SafeFile.h"

namespace Com::Tarv::Inbox::PersistTools {
namespace {

struct Unfinalized {
    std::vector<std::string> MessageIds;
};

std::vector<std::string>& Ids() { return RunState<Unfinalized>().MessageIds; }

std::filesystem::path PersistDiskPath() { return DataFolder::Place("unsent_inbox_read_messages.bin"); }

// Tells whether the id was new, which AddToQueue uses to decide about saving.
bool Append(std::string const& id) {
    if (IsUnfinalized(id)) return false;
    Ids().push_back(id);
    return true;
}

// A file that can't be written costs little: the ids are in memory, and the next change writes them again.
void SaveToDisk() try {
    // Removing a file that isn't there is no error, so an empty list needs no check first.
    if (Ids().empty())
        std::filesystem::remove(PersistDiskPath());
    else
        SafeFile::Write(PersistDiskPath(), JsonSerializable::Serialize(Ids()));
} catch (std::exception const& error) {
    ::Log::Warning(std::string("The claimed messages can't be saved: ") + error.what());
}

}

std::vector<std::string> const& UnfinalizedReadMessageIds() { return Ids(); }

bool IsUnfinalized(std::string const& messageId) { return std::ranges::find(Ids(), messageId) != Ids().end(); }

void LoadFromDisk() try {
    auto const text = SafeFile::Read(PersistDiskPath()).value_or("[]");
    // Goes through Append, so loading again with each new Inbox adds no id twice.
    for (auto const& id : JsonSerializable::DeserializeFrom<std::vector<std::string>>(text)) Append(id);
} catch (std::exception const& error) {
    ::Log::Warning(std::string("The claimed messages can't be read: ") + error.what());
}

void AddToQueue(InboxClaimRequest const& claimRequest) {
    bool changed = false;
    // The |= runs Append for each id even after one was new; a short-circuiting || would leave out
    // the rest.
    for (auto const& id : claimRequest.Inbox.MessageIds) changed |= Append(id);
    if (changed) SaveToDisk();
}

void RemoveFromQueue(InboxClaimRequest const& claimRequest) {
    auto const wasClaimed = [&](std::string const& id) {
        return std::ranges::find(claimRequest.Inbox.MessageIds, id) != claimRequest.Inbox.MessageIds.end();
    };
    if (std::erase_if(Ids(), wasClaimed) > 0) SaveToDisk();
}

}
