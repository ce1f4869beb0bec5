// A goal that the player was given, and how far he has come with it. One that has ended leaves its record to the next.
#pragma once
#include "core/time/DateTimeJson.h"
#include "data/local/PlayerData.h"
#include "lobby/goals/records/Goal.h"
#include "lobby/goals/records/GoalPlacement.h"

namespace Model {

struct PlayerGoal : PlayerRecord<PlayerGoal> {
    std::string GoalPlacementReference;
    std::string GoalReference; // empty when the record is free
    int Progress = 0;
    int ProgressLastSeen = 0;
    bool RewardClaimed = false;
    DateTime StartDate;
    std::string ExpirationDateString;
    int ProgressRequirement = 0;
    int GamesPlayed = 0;
    std::string StageReference; // where the player stood when he got it

    DateTime ExpirationDate() const;
    void SetExpirationDate(DateTime date);
    bool IsExpired() const;

    GoalPlacementStore::Row GoalPlacementModel() const { return GoalPlacementStore::Get(GoalPlacementReference); }
    GoalStore::Row GoalModel() const { return GoalStore::Get(GoalReference); }
    // The goal is still on offer where the player got it.
    bool IsValid() const;
    bool IsActive() const { return IsValid() && !IsExpired(); }

    void ClearAllData();
};

}

template <> struct Describe<Model::PlayerGoal> {
    using Record = Model::PlayerGoal;
    static constexpr std::string_view model = "player_goal";
    static constexpr std::tuple fields{
        Field{"goal_placement_reference", &Record::GoalPlacementReference},
        Field{"goal_reference", &Record::GoalReference},
        Field{"progress", &Record::Progress},
        Field{"progress_last_seen", &Record::ProgressLastSeen},
        Field{"claimed", &Record::RewardClaimed},
        Field{"start_date", &Record::StartDate},
        Field{"expiration_date_string", &Record::ExpirationDateString},
        Field{"progress_requirement", &Record::ProgressRequirement},
        Field{"games_played", &Record::GamesPlayed},
        Field{"stage", &Record::StageReference},
    };
};

namespace PlayerGoalStore {

using Goal = std::shared_ptr<Model::PlayerGoal>;

void Load(bool force = false);
void Unload();

// Free records too.
std::vector<Goal> All();
std::vector<Goal> AllActive();

// Goals of a stage that is gone move to the one that is given.
void FixBrokenStageReferences(std::string const& stageReference);

}
