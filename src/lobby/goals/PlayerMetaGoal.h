// The goal above the goals, as far as the player has come with it. A pool hands out one after the other until its week
// is over.
#pragma once
#include "core/time/DateTimeJson.h"
#include "data/local/PlayerData.h"
#include "lobby/goals/records/MetaGoal.h"

namespace Model {

struct PlayerMetaGoal : PlayerRecord<PlayerMetaGoal> {
    int Progress = 0;
    bool Claimed = false;
    bool Complete = false;
    bool IsActive = false;
    int NumActivations = 0; // so often it was claimed

    MetaGoalStore::Row MetaGoal() const { return MetaGoalStore::Get(Reference); }
};

struct PlayerMetaGoalPool : PlayerRecord<PlayerMetaGoalPool> {
    using PlayerRecord::PlayerRecord;

    DateTime ExpirationTime;
    bool Active = false;
    int ExcessPoints = 0; // for the next one
};

}

template <> struct Describe<Model::PlayerMetaGoal> {
    using Record = Model::PlayerMetaGoal;
    static constexpr std::string_view model = "player_meta_goal";
    static constexpr std::tuple fields{
        Field{"quantity", &Record::Progress},
        Field{"claimed", &Record::Claimed},
        Field{"completed", &Record::Complete},
        Field{"active", &Record::IsActive},
        Field{"num_activations", &Record::NumActivations},
    };
};

template <> struct Describe<Model::PlayerMetaGoalPool> {
    using Record = Model::PlayerMetaGoalPool;
    static constexpr std::string_view model = "player_meta_goal_pool";
    static constexpr std::tuple fields{
        Field{"expiration_time", &Record::ExpirationTime},
        Field{"active", &Record::Active},
        Field{"excess_points", &Record::ExcessPoints},
    };
};

namespace PlayerMetaGoalStore {

void Load(bool force = false);
void Unload();

}

namespace PlayerMetaGoalHelper {

// The pool that the settings name.
void Initialize();
std::shared_ptr<Model::PlayerMetaGoalPool> ActiveMetaGoalPool();
// None between two.
std::shared_ptr<Model::PlayerMetaGoal> GetActiveMetaGoal();

}
