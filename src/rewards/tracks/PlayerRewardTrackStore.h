// The tracks that the player has begun.
#pragma once
#include "core/BasicSingleton.h"
#include "core/collections/OrderedMap.h"
#include "rewards/tracks/PlayerRewardTrack.h"

namespace Model {

class PlayerRewardTrackStore : public BasicSingleton<PlayerRewardTrackStore> {
public:
    // Progress on a track that the depot lacks stays in the table and out of sight: the track may come back.
    void Load();
    void Unload();

    std::vector<PlayerRewardTrack> All() const;
    bool HasPlayerRewardTrack(RewardTrack const& track) const { return registry.contains(track.Reference); }
    // It must be there.
    PlayerRewardTrack GetPlayerRewardTrack(RewardTrack const& track) const { return registry.at(track.Reference); }
    void Write(PlayerRewardTrack const& progress);
    void Delete(RewardTrack const& track);
    // Of its row among the player's records.
    static std::string KeyOf(std::string const& track);

private:
    friend class BasicSingleton<PlayerRewardTrackStore>;
    PlayerRewardTrackStore() = default;

    OrderedMap<std::string, PlayerRewardTrack> registry;
    bool isLoaded = false;
};

}
