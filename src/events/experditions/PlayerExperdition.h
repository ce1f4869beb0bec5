// The missions that were drawn for the player in the experdition that runs, or ran last: which are under way, with
// whom, and which are done. Everybody reads them from the store at each step, for a reload makes new ones.
#pragma once
#include "core/time/DateTime.h"
#include "events/experditions/records/Experdition.h"

struct PlayerExperditionMission {
    enum class MissionStates { Ready, InProgress, Finished };

    std::string Reference;
    std::string MissionReference;
    std::string MissionCategoryReference;
    std::string MissionRewardReference;
    MissionStates MissionState = MissionStates::Ready;
    std::optional<DateTime> TimeStarted;
    std::vector<ExpertStore::Row> AssignedExperts;
    int PromisedCoins = 0; // when the experts set out; 0 for other rewards

    ExperditionMissionStore::Row Mission() const { return ExperditionMissionStore::Get(MissionReference); }
    ExperditionMissionCategoryStore::Row MissionCategory() const {
        return ExperditionMissionCategoryStore::Get(MissionCategoryReference);
    }
    ExperditionMissionRewardStore::Row MissionReward() const {
        return ExperditionMissionRewardStore::Get(MissionRewardReference);
    }
    // All its rows are there, and one under way has begun at some time.
    bool IsSound() const;

    bool IsClaimable() const;
    // Only for one that is in progress.
    DateTime GetMissionEndTime() const;
    void MarkMissionStarted(DateTime time, std::vector<ExpertStore::Row> experts);
    // Its end is now.
    void MarkMissionComplete();
    void MarkMissionClaimed();
};

struct PlayerExperdition {
    static constexpr int MAX_ASSIGNED_EXPERTS_PER_MISSION = 3;

    std::string Reference; // of the event
    std::vector<PlayerExperditionMission> Missions;

    PlayerExperditionMission* GetMissionByReference(std::string_view reference);
};

namespace EventPlayerExperditionStore {

void Load(bool force = false);
void Unload();
// None before the first one.
std::optional<PlayerExperdition> GetSavedExperdition();
// In one transaction.
void WriteExperdition(PlayerExperdition const& experdition);
// False when he has not set out on that event before. What he left there is saved again then.
bool GoOnWith(std::string const& reference);
void ClearSavedExperdition();

}
