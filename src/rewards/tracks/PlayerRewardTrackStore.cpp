/*
 * Keeps the player's progress in memory by track reference, in step with one database record per
 * track. `Load` joins the saved records to the known tracks and has to run before the queries can
 * find saved progress. `Write` and `Delete` change the table and the registry together.
 */
#include "rewards/tracks/PlayerRewardTrackStore.h"

#include "data/local/PlayerData.h"

namespace {
struct PlayerRewardTrackRawData : PlayerRecord<PlayerRewardTrackRawData> {
    using PlayerRecord::PlayerRecord;
    std::string RewardTrackReference;
    std::uint32_t ProgressMade = 0;
    std::uint32_t RewardsClaimed = 0;
    std::uint32_t ProgressObserved = 0;
};
}

template <> struct Describe<PlayerRewardTrackRawData> {
    static constexpr std::string_view model = "player_reward_track";
    static constexpr FieldList fields{
        Member<&PlayerRewardTrackRawData::RewardTrackReference>,
        Member<&PlayerRewardTrackRawData::ProgressMade>,
        Member<&PlayerRewardTrackRawData::RewardsClaimed>,
        Member<&PlayerRewardTrackRawData::ProgressObserved>,
    };
};

namespace Model {

void PlayerRewardTrackStore::Load() {
    if (isLoaded) return;
    // The tracks come first, because each saved record is looked up among them.
    RewardTrackStore::Load();
    for (auto const& record : PlayerData::ReadAllFromDB<PlayerRewardTrackRawData>())
        if (auto const track = RewardTrackStore::Get(record->RewardTrackReference))
            registry.insert_or_assign(
                track->Reference,
                PlayerRewardTrack(track, record->ProgressMade, record->RewardsClaimed, record->ProgressObserved));
    isLoaded = true;
}

void PlayerRewardTrackStore::Unload() {
    // With the flag cleared, the next `Load` reads the table again instead of returning early.
    isLoaded = false;
    registry.clear();
}

std::vector<PlayerRewardTrack> PlayerRewardTrackStore::All() const {
    // These are copies: a change to one of them reaches the store only through `Write`.
    std::vector<PlayerRewardTrack> all;
    for (auto const& [reference, progress] : registry) all.push_back(progress);
    return all;
}

void PlayerRewardTrackStore::Write(PlayerRewardTrack const& progress) {
    PlayerRewardTrackRawData record(progress.RewardTrack->Reference);
    // The track's reference is also the record's own key, which is why `Delete` can find the
    // record with nothing but the track.
    record.RewardTrackReference = record.Reference;
    record.ProgressMade = progress.ProgressMade;
    record.RewardsClaimed = progress.RewardsClaimed;
    record.ProgressObserved = progress.ProgressObserved;
    record.Write();
    registry.insert_or_assign(record.Reference, progress);
}

std::string PlayerRewardTrackStore::KeyOf(std::string const& track) {
    return std::string(Describe<PlayerRewardTrackRawData>::model) + PlayerData::MODEL_REFERENCE_SEPARATOR + track;
}

void PlayerRewardTrackStore::Delete(RewardTrack const& track) {
    // Progress that `Load` passed over because its track is unknown isn't in the registry, so its
    // record survives this call as well.
    if (!HasPlayerRewardTrack(track)) return;
    PlayerRewardTrackRawData(track.Reference).Delete();
    registry.erase(track.Reference);
}

}
