// When goals end and new ones come: every day at the same hour for everybody, and once a week on the same day, in UTC.
// Schedulers hold no state, and are made anew from the settings whenever somebody asks.
#pragma once
#include "lobby/goals/PlayerGoal.h"

namespace Model {
struct PlayerMetaGoalPool;

class IPlayerGoalScheduler {
public:
    virtual ~IPlayerGoalScheduler() = default;
    virtual DateTime NextRefreshTime(DateTime from) const = 0;
    virtual bool IsReadyForUpdate(User const& user, PlayerStats const& stats) const = 0;
    // While the feature is not available, this takes all its goals back.
    virtual void UpdateIfNecessary(User const& user, PlayerStats const& stats) = 0;
    virtual void PickNewAndRetireOldGoalsIfNecessary(User const& user, PlayerStats const& stats) = 0;
};

// Older versions counted the hours from the moment when a player got his goals. These lead running goals over to the
// common hour; one that the player has begun gets a full period more.
class IPlayerGoalMigrator {
public:
    virtual ~IPlayerGoalMigrator() = default;
    virtual void MigrateAllAssociatedPlayerGoalsIfNecessary() = 0;
};

// Refreshes so many hours after the last time. A placement that the data lacks has no goals.
class GoalPlacementScheduler : public IPlayerGoalScheduler {
public:
    GoalPlacementScheduler(GoalPlacementStore::Row scheduled, std::string feature);

    DateTime NextRefreshTime(DateTime from) const override;
    bool IsReadyForUpdate(User const& user, PlayerStats const& stats) const final;
    void UpdateIfNecessary(User const& user, PlayerStats const& stats) final;
    void PickNewAndRetireOldGoalsIfNecessary(User const& user, PlayerStats const& stats) final;

    bool FeatureUnavailable() const;
    virtual TimeSpan GoalDuration() const { return std::chrono::hours(placement->RefreshIntervalHours); }
    virtual DateTime CalculateGoalExpirationDate(DateTime start) const;

protected:
    virtual void GoalRetirementPolicy();
    virtual int GetNumberOfGoalsToGenerateOnNextRefresh(User const& user, PlayerStats const& stats) const;
    virtual int GetPlacementMissingGoalCount(User const& user, PlayerStats const& stats) const;

    GoalPlacementStore::Row placement;

private:
    bool IsTimeToGenerateMissingGoal(User const& user, PlayerStats const& stats) const;
    bool HasSufficientGoalsInTopQualifyingSegment(User const& user, PlayerStats const& stats) const;
    void RetireGoalPlacement();

    std::string featureReference;
};

class FixedRollOverHourGoalPlacementScheduler : public GoalPlacementScheduler, public IPlayerGoalMigrator {
public:
    FixedRollOverHourGoalPlacementScheduler(GoalPlacementStore::Row scheduled, int hour, std::string feature)
        : GoalPlacementScheduler(std::move(scheduled), std::move(feature))
        , rollOverHour(hour) {}

    DateTime NextRefreshTime(DateTime from) const override;
    DateTime CalculateGoalExpirationDate(DateTime start) const final { return NextRefreshTime(start); }
    void MigrateAllAssociatedPlayerGoalsIfNecessary() final;

protected:
    void GoalRetirementPolicy() final;
    virtual bool IsMigratedToUniversalRollOver() const;
    bool CanMigrateToUniversalRollOverDirectly() const;

    int rollOverHour;
};

class FixedRollOverDayAndHourGoalPlacementScheduler final : public FixedRollOverHourGoalPlacementScheduler {
public:
    FixedRollOverDayAndHourGoalPlacementScheduler(GoalPlacementStore::Row scheduled, int hour, DayOfWeek day,
                                                  std::string feature)
        : FixedRollOverHourGoalPlacementScheduler(std::move(scheduled), hour, std::move(feature))
        , rollOverDay(day) {}

    DateTime NextRefreshTime(DateTime from) const override;

private:
    bool IsMigratedToUniversalRollOver() const override;

    DayOfWeek rollOverDay;
};

// Retention goals never expire: each refresh takes one claimed goal away and fills the free places.
class CoreRetentionGoalPlacementScheduler final : public GoalPlacementScheduler {
public:
    CoreRetentionGoalPlacementScheduler();
    TimeSpan GoalDuration() const override { return TimeSpan::max(); }

private:
    void GoalRetirementPolicy() override;
    int GetNumberOfGoalsToGenerateOnNextRefresh(User const& user, PlayerStats const& stats) const override;
    int GetPlacementMissingGoalCount(User const& user, PlayerStats const& stats) const override;
};

class MetaGoalPlacementScheduler final : public IPlayerGoalScheduler, public IPlayerGoalMigrator {
public:
    MetaGoalPlacementScheduler(int hour, DayOfWeek day, std::string feature)
        : rollOverHour(hour)
        , rollOverDay(day)
        , featureReference(std::move(feature)) {}

    DateTime NextRefreshTime(DateTime from) const override;
    bool IsReadyForUpdate(User const& user, PlayerStats const& stats) const override;
    void UpdateIfNecessary(User const& user, PlayerStats const& stats) override;
    void PickNewAndRetireOldGoalsIfNecessary(User const& user, PlayerStats const& stats) override;
    void MigrateAllAssociatedPlayerGoalsIfNecessary() override;

    bool FeatureUnavailable() const;
    // When the week of that pool began.
    DateTime CalculateStartTime(PlayerMetaGoalPool const& pool) const;

private:
    bool BeganFarAhead() const;
    void EndThisWeek() const;
    bool IsMigratedToUniversalRollOver() const;
    bool CanMigrateToUniversalRollOverDirectly() const;

    int rollOverHour;
    DayOfWeek rollOverDay;
    std::string featureReference;
};

namespace GoalPlacementSchedulerStore {

using Schedulers = std::vector<std::shared_ptr<IPlayerGoalScheduler>>;

std::shared_ptr<FixedRollOverHourGoalPlacementScheduler> DailyGoalPlacementScheduler();
std::shared_ptr<CoreRetentionGoalPlacementScheduler> DailyRetentionGoalPlacementScheduler();
std::shared_ptr<GoalPlacementScheduler> CoreDailyGoalPlacementScheduler();
std::shared_ptr<GoalPlacementScheduler> WeeklyGoalPlacementScheduler();
std::shared_ptr<MetaGoalPlacementScheduler> PlayerMetaGoalPlacementScheduler();
std::shared_ptr<IPlayerGoalScheduler> CoreWeeklyGoalPlacementScheduler();
std::shared_ptr<FixedRollOverHourGoalPlacementScheduler> AdTheatreMetaGoalPlacementScheduler();
std::shared_ptr<FixedRollOverHourGoalPlacementScheduler> AdTheatreGoalPlacementScheduler();

Schedulers CoreSchedulers();
Schedulers AdTheatreSchedulers();
Schedulers All();
std::vector<std::shared_ptr<IPlayerGoalMigrator>> Migrators();

// `UpdateIfNecessary` of each, for the signed-in player.
void Update(Schedulers const& schedulers);

}

}

namespace Utilities::GoalPlacementHelper {

// True when the goals have something to show: the player has never seen them, or has come further.
bool UpdateAndDetermineIfShouldShowCoreGoalsOnLobbyEnter(Model::User const& user, PlayerStats const& stats);
bool IsSuppressedBecauseOfRollover();

}
