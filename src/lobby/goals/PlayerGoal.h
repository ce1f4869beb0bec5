// A goal that the player was given, and how far he has come with it. One that has ended leaves its record to the next.
#pragma once
#include "core/time/DateTimeJson.h"
#include "data/local/PlayerData.h"
#include "lobby/goals/records/Goal.h"
#include "lobby/goals/records/GoalPlacement.h"
#include "rewards/GrantedRewards.h"

struct TransactionData;

namespace Model {

struct PlayerGoal : PlayerRecord<PlayerGoal> {
    using PlayerRecord::PlayerRecord;

    std::string GoalPlacementReference;
    std::string GoalReference; // empty when the record is free
    int Progress = 0;
    int ProgressLastSeen = 0;
    bool RewardClaimed = false;
    DateTime StartDate;
    DateTime StartBeforeClockWentBack; // or none
    std::string ExpirationDateString;
    int ProgressRequirement = 0;
    int GamesPlayed = 0;
    std::string StageReference;     // where the player stood when he got it
    int CurrentPendingProgress = 0; // noted and not applied yet; never stored

    GoalPlacementStore::Row GoalPlacementModel() const { return GoalPlacementStore::Get(GoalPlacementReference); }
    GoalStore::Row GoalModel() const { return GoalStore::Get(GoalReference); }
    DateTime ExpirationDate() const;
    TimeSpan TimeRemaining() const;
    bool IsExpired() const { return TimeRemaining() == TimeSpan{}; }
    // The goal is still on offer where the player got it.
    bool IsValid() const;
    bool IsActive() const { return IsValid() && !IsExpired(); }
    bool ProgressCompleted() const { return Progress >= ProgressRequirement; }
    bool HasUnseenProgress() const { return Progress != ProgressLastSeen; }
    bool CanClaimReward() const { return IsActive() && ProgressCompleted() && !RewardClaimed; }
    // Finished in time, and never claimed.
    bool IsOwed() const { return GoalModel() && IsExpired() && ProgressCompleted() && !RewardClaimed; }
    // A retention goal that has stood long enough may be swapped for another one.
    bool CanBeDiscarded() const;

    void SetNewGoalAndLog(GoalPlacement const& placement, Goal const& goal, User const& user, DateTime start,
                          DateTime end, PlayerStats const& stats);
    void SetStartDate(DateTime date);
    void SetExpirationDate(DateTime date);

    void SetPendingProgress(int value) { CurrentPendingProgress = value; }
    void AddPendingProgress(int difference);
    void ClearPendingProgress() { CurrentPendingProgress = 0; }
    // Never past the requirement, nor below 0.
    void ApplyPendingProgress();
    void IncrementGamesPlayedCount();
    void RecordProgressSeenByUser();
    void ResetAllProgress();

    // None when it is not complete, or claimed already.
    std::optional<GrantedRewards> ClaimReward(User& user, TransactionData& data);

    void RetireAndLogIfNecessary();
    void ClearAllData();
    void FixBrokenStageReferencesIfNecessary(std::string const& defaultStageReference);
};

// When a placement last handed out goals, and whether the player has ever looked at it.
struct PlayerGoalPlacement : PlayerRecord<PlayerGoalPlacement> {
    static constexpr char const* GOALPOOL_DATABASE_SUFFIX = "_pool";
    using PlayerRecord::PlayerRecord;

    bool IntroducedToUser = false;
    DateTime LastRefreshDate;

    static std::shared_ptr<PlayerGoalPlacement> GetPlayerDataFor(GoalPlacement const& placement);
    static void ClearCache();

    void RecordGoalIntroducedToUser();
    void SetLastRefreshDate(DateTime time);
};

}

template <> struct Describe<Model::PlayerGoal> {
    using Record = Model::PlayerGoal;
    static constexpr std::string_view model = "player_goal";
    static constexpr FieldList fields{
        Member<&Record::GoalPlacementReference>,
        Member<&Record::GoalReference>,
        Member<&Record::Progress>,
        Member<&Record::ProgressLastSeen>,
        Field{"claimed", &Record::RewardClaimed},
        Member<&Record::StartDate>,
        Member<&Record::ExpirationDateString>,
        Member<&Record::ProgressRequirement>,
        Member<&Record::GamesPlayed>,
        Field{"stage", &Record::StageReference},
        Member<&Record::StartBeforeClockWentBack>,
    };
};

template <> struct Describe<Model::PlayerGoalPlacement> {
    static constexpr std::string_view model = "player_goal_pool";
    static constexpr FieldList fields{
        Field{"introduced", &Model::PlayerGoalPlacement::IntroducedToUser},
        Member<&Model::PlayerGoalPlacement::LastRefreshDate>,
    };
};

namespace PlayerGoalStore {

using Goal = std::shared_ptr<Model::PlayerGoal>;

void Load(bool force = false);
void Unload();
// Frees the records whose time is over, unless the player is still owed for one: then the schedulers do, once he is
// there.
void Replace(std::vector<Goal> records);
// Before the goals of a day make room, and once they have paid: should its clock have been wrong, they come back with
// the next load.
void PutAside();

// Free records too.
std::vector<Goal> All();
std::vector<Goal> AllActive();
std::vector<Goal> AllExpired();
std::vector<Goal> AllActiveOfFulfillmentType(Model::Goal::FulfillmentType type);
std::vector<Goal> GetAllAssociatedWithGoal(std::string const& goalReference);
std::vector<std::string> AllActiveGoalModelReferences();
std::vector<std::string> AllGoalModelReferences();
// By the reference of the record; none when there is no such.
Goal Get(std::string const& reference);
Goal GetEmptyPlayerGoal();

// Goals of a stage that is gone move to the one that is given.
void FixBrokenStageReferences(std::string const& stageReference);

}
