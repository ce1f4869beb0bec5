#include "services/inbox/PlayerInboxReadMessageStore.h"

#include "core/numbers/Numbers.h"
#include "data/local/PagedCollections.h"
#include "data/local/Transaction.h"
#include "engine/frame/RunState.h"

#include <array>

namespace Services::Inbox::PlayerInboxReadMessageStore {
namespace {

// A ring: the newest takes the place of the oldest. Stored are the next place, and then the ids in their order; only
// the last places can be empty, so each id finds back to its own.
struct ReadMessages {
    PlayerDataStringCollection Stored{"player_inbox_read_messages", 1};
    std::array<std::string, MAX_CAPACITY> Ids;
    std::size_t NextIndex = 0;

    ReadMessages() {
        auto const& stored = Stored.AsList();
        auto const next = stored.empty() ? std::nullopt : ReadNumber<int>(stored.front());
        if (next && *next >= 0 && *next < MAX_CAPACITY) {
            NextIndex = static_cast<std::size_t>(*next);
            std::ranges::copy(stored | std::views::drop(1) | std::views::take(MAX_CAPACITY), Ids.begin());
        } else {
            Write();
        }
    }

    void Write() {
        Com::Tarv::Sqlite::Transaction transaction;
        Stored.Clear();
        Stored.Add(NumberText(NextIndex));
        for (auto const& id : Ids) Stored.Add(id);
        transaction.Commit();
    }
};

struct LoadedReadMessages {
    std::optional<ReadMessages> Instance;
};
std::optional<ReadMessages>& Instance() { return RunState<LoadedReadMessages>().Instance; }

}

void Load(bool force) {
    if (!Instance() || force) Instance().emplace();
}

void Unload() { Instance().reset(); }

void MarkMessageRead(std::string const& messageId) {
    if (messageId.empty()) return;
    auto& ring = *Instance();
    ring.Ids[ring.NextIndex] = messageId;
    ring.NextIndex = (ring.NextIndex + 1) % MAX_CAPACITY;
    ring.Write();
}

std::vector<std::string> DebugPrintState() { return Instance()->Stored.AsList(); }

bool MessageHasBeenRead(std::string const& messageId) {
    return !messageId.empty() && std::ranges::find(Instance()->Ids, messageId) != Instance()->Ids.end();
}

}
