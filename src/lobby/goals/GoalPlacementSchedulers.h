// When goals end and new ones come: every day at the same hour for everybody, and once a week on the same day.
#pragma once
#include "core/time/DateTime.h"
#include "lobby/goals/PlayerGoal.h"

#include <memory>
#include <vector>

namespace Model {

// Older versions counted the hours from the moment when a player got his goals. These lead running goals over to the
// common hour; one that the player has begun gets a full period more.
class IPlayerGoalMigrator {
public:
    virtual ~IPlayerGoalMigrator() = default;
    virtual void MigrateAllAssociatedPlayerGoalsIfNecessary() = 0;
};

class FixedRollOverHourGoalPlacementScheduler : public IPlayerGoalMigrator {
public:
    // In UTC.
    FixedRollOverHourGoalPlacementScheduler(std::string placementReference, int hour)
        : placement(std::move(placementReference))
        , rollOverHour(hour) {}

    DateTime NextRefreshTime(DateTime from) const;
    void MigrateAllAssociatedPlayerGoalsIfNecessary() override;

private:
    std::vector<PlayerGoalStore::Goal> ActiveGoals() const;
    bool IsMigratedToUniversalRollOver() const;
    bool CanMigrateToUniversalRollOverDirectly() const;

    std::string placement;
    int rollOverHour;
};

class MetaGoalPlacementScheduler : public IPlayerGoalMigrator {
public:
    MetaGoalPlacementScheduler(int hour, DayOfWeek day)
        : rollOverHour(hour)
        , rollOverDay(day) {}

    DateTime NextRefreshTime(DateTime from) const;
    void MigrateAllAssociatedPlayerGoalsIfNecessary() override;

private:
    bool IsMigratedToUniversalRollOver() const;
    bool CanMigrateToUniversalRollOverDirectly() const;

    int rollOverHour;
    DayOfWeek rollOverDay;
};

namespace GoalPlacementSchedulerStore {

std::vector<std::unique_ptr<IPlayerGoalMigrator>> Migrators();

}

}
