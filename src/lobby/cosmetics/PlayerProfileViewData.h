// What travels with EventKeys::ShowPlayerProfileView: as much of a player as the list that shows him knows.
#pragma once
#include "player/PlayerStats.h"

namespace Model {
struct LeagueTier;
}

namespace View {

struct PlayerProfileViewData {
    // The player of this device.
    static PlayerProfileViewData Own(std::string location);

    // Takes XP and statistics from a player's public records. False, and nothing changes, when they can't be read.
    bool ApplyPublicRecords(std::vector<Json> const& records);

    std::string UserName;
    std::string FbId;
    std::string EntityId;
    std::int64_t Xp = 0;
    std::shared_ptr<PlayerStats const> Stats; // none: not known yet
    std::shared_ptr<Model::LeagueTier const> LeagueTier;
    std::string Hat;
    std::string Frame;
    std::string Stamp;
    std::string Location;
    bool IsSelf = false;
};

}
