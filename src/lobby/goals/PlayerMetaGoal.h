// The goal above the goals, as far as the player has come with it. A pool hands out one after the other until its week
// is over.
#pragma once
#include "core/time/DateTimeJson.h"
#include "data/local/PlayerData.h"
#include "lobby/goals/records/MetaGoal.h"
#include "rewards/GrantedRewards.h"

namespace Model {
class User;

struct PlayerMetaGoal : PlayerRecord<PlayerMetaGoal> {
    using PlayerRecord::PlayerRecord;

    int Progress = 0;
    bool Claimed = false;
    bool Complete = false;
    bool IsActive = false;
    int NumActivations = 0; // so often it was claimed

    MetaGoalStore::Row MetaGoal() const { return MetaGoalStore::Get(Reference); }

    // Only grants. None when it is not complete, or claimed already.
    std::optional<GrantedRewards> ClaimReward(User& user);
    void Reset(bool resetActivations);
};

struct PlayerMetaGoalPool : PlayerRecord<PlayerMetaGoalPool> {
    using PlayerRecord::PlayerRecord;

    DateTime ExpirationTime;
    DateTime EndBeforeClockWentBack; // or none
    bool Active = false;
    int ExcessPoints = 0; // for the next one

    MetaGoalPoolStore::Row MetaGoalPool() const { return MetaGoalPoolStore::Get(Reference); }
    TimeSpan TimeRemaining() const;

    // A pool that was not active runs until the next weekly roll-over.
    void ToggleActivation(bool activate);
    void RunUntil(DateTime end);
    void SetExcessPoints(int points);
};

}

template <> struct Describe<Model::PlayerMetaGoal> {
    using Record = Model::PlayerMetaGoal;
    static constexpr std::string_view model = "player_meta_goal";
    static constexpr FieldList fields{
        Field{"quantity", &Record::Progress}, Member<&Record::Claimed>,        Field{"completed", &Record::Complete},
        Field{"active", &Record::IsActive},   Member<&Record::NumActivations>,
    };
};

template <> struct Describe<Model::PlayerMetaGoalPool> {
    using Record = Model::PlayerMetaGoalPool;
    static constexpr std::string_view model = "player_meta_goal_pool";
    static constexpr FieldList fields{
        Member<&Record::ExpirationTime>,
        Member<&Record::EndBeforeClockWentBack>,
        Member<&Record::Active>,
        Member<&Record::ExcessPoints>,
    };
};

namespace PlayerMetaGoalStore {

using Record = std::shared_ptr<Model::PlayerMetaGoal>;

void Load(bool force = false);
void Unload();

// Made when it is first asked for; none when there is no such meta goal.
Record Get(std::string const& reference);
std::vector<Record> All(std::function<bool(Model::PlayerMetaGoal const&)> const& holds = {});
std::vector<std::string> AllMetaGoalReferences();
void Reset(std::string const& reference);

}

namespace PlayerMetaGoalHelper {

using PlayerMetaGoalStore::Record;
inline constexpr char const* META_TAG = "meta";

// Everything else works on the pool that the settings name.
void Initialize();
std::shared_ptr<Model::PlayerMetaGoalPool> ActiveMetaGoalPool();
// None between two.
Record GetActiveMetaGoal();

// None when the pool is used up.
Record StartNewMetaGoal();
std::vector<MetaGoalStore::Row> GetAvailableMetaGoalsInPool();
Record GetNewMetaGoalFromPool();
void InitializeNewMetaGoal(Record const& picked);
void SetMetaGoalActive(std::string const& reference, bool active, bool write);

void AddProgress(std::string const& reference, int points);
void MarkComplete(std::string const& reference);
void MarkClaimed(std::string const& reference);
// Pays the active one, marks it and starts the next, all or nothing. None when there is nothing to claim.
std::optional<GrantedRewards> ClaimActiveMetaGoal(Model::User& user);
// Before the week's stars go. `LateRewards` keeps it until it can be shown.
void PayWhatIsReached(Model::User& user);

void ResetAllGoalsInPool(bool resetActivations, bool resetPool);
// A clock that ran ahead may have ended the week that ends then. Its stars were put aside when the next one began.
bool HasPutAsideWeekUntil(DateTime end);
// Puts the current one aside. False when there is no other to go on with.
bool GoOnWithWeekUntil(DateTime end);
std::string StartDateString();

}
