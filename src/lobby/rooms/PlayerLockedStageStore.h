// The rooms that the player has met. Every read makes a new controller; of two copies, the one written last holds.
#pragma once
#include "core/BasicSingleton.h"
#include "core/collections/OrderedMap.h"
#include "lobby/rooms/LockedStageController.h"

struct PlayerLockedStageRawData;

namespace Model {

class PlayerLockedStageStore : public BasicSingleton<PlayerLockedStageStore> {
public:
    static constexpr std::string_view MODEL = "player_locked_stage";

    // A record whose room, state or track is gone is deleted.
    void Load();
    void Unload();

    std::vector<LockedStageController> All() const;
    // The rooms that are open.
    std::vector<LockedStageStore::Row> Unlocked() const;
    bool HasPlayerLockedStage(LockedStage const& room) const { return registry.contains(room.Reference); }
    // It must be there.
    LockedStageController GetPlayerLockedStage(LockedStage const& room) const;

    // What only a clock that ran ahead has closed is open again, with all that the player had and paid there.
    void ReopenWhatStillRuns();

    // With the progress on its track.
    void Write(LockedStageController const& controller);
    void Delete(LockedStage const& room);

private:
    friend class BasicSingleton<PlayerLockedStageStore>;
    PlayerLockedStageStore() = default;

    OrderedMap<std::string, std::shared_ptr<PlayerLockedStageRawData const>> registry;
    bool isLoaded = false;
};

}
