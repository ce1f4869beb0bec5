#include "lobby/goals/GoalPlacementSchedulers.h"

#include "core/collections/ListExtensions.h"
#include "core/time/QzoSystemTime.h"
#include "data/settings/ABTests.h"
#include "data/settings/SettingsStore.h"
#include "lobby/goals/PlayerMetaGoal.h"

namespace Model {
namespace {

bool LiesOnRollOverHour(DateTime time, int hour) {
    return time.Hour() == hour && DateTimeExtensions::Floor(time, 1h) == time;
}

DateTime NextRollOver(DateTime from, int hour) {
    return DateTimeExtensions::Floor(DateTimeExtensions::IncrementInHoursUntilNext(from, hour), 1h);
}

}

DateTime FixedRollOverHourGoalPlacementScheduler::NextRefreshTime(DateTime from) const {
    return NextRollOver(from, rollOverHour);
}

std::vector<PlayerGoalStore::Goal> FixedRollOverHourGoalPlacementScheduler::ActiveGoals() const {
    return ListExtensions::Filter(PlayerGoalStore::AllActive(),
                                  [&](auto const& goal) { return goal->GoalPlacementReference == placement; });
}

bool FixedRollOverHourGoalPlacementScheduler::IsMigratedToUniversalRollOver() const {
    return std::ranges::all_of(
        ActiveGoals(), [&](auto const& goal) { return LiesOnRollOverHour(goal->ExpirationDate(), rollOverHour); });
}

bool FixedRollOverHourGoalPlacementScheduler::CanMigrateToUniversalRollOverDirectly() const {
    return !IsMigratedToUniversalRollOver() && std::ranges::all_of(ActiveGoals(), [](auto const& goal) {
        return goal->RewardClaimed || goal->Progress == 0;
    });
}

void FixedRollOverHourGoalPlacementScheduler::MigrateAllAssociatedPlayerGoalsIfNecessary() {
    for (auto const& goal : PlayerGoalStore::All()) {
        if (goal->GoalPlacementReference != placement || goal->IsExpired() || IsMigratedToUniversalRollOver()) continue;
        auto const now = QzoSystemTime::Now();
        auto const start = CanMigrateToUniversalRollOverDirectly() ? now : NextRefreshTime(now);
        goal->SetExpirationDate(NextRefreshTime(start));
    }
}

DateTime MetaGoalPlacementScheduler::NextRefreshTime(DateTime from) const {
    auto const next = NextRollOver(from, rollOverHour);
    return next.Weekday() == rollOverDay ? next : DateTimeExtensions::IncrementInDaysUntilNext(next, rollOverDay);
}

bool MetaGoalPlacementScheduler::IsMigratedToUniversalRollOver() const {
    auto const end = PlayerMetaGoalHelper::ActiveMetaGoalPool()->ExpirationTime;
    return LiesOnRollOverHour(end, rollOverHour) && end.Weekday() == rollOverDay;
}

bool MetaGoalPlacementScheduler::CanMigrateToUniversalRollOverDirectly() const {
    auto const active = PlayerMetaGoalHelper::GetActiveMetaGoal();
    return !active ||
           (!active->Claimed && active->Progress == 0 && active->NumActivations == 0 && active->MetaGoal()->Order == 0);
}

void MetaGoalPlacementScheduler::MigrateAllAssociatedPlayerGoalsIfNecessary() {
    auto const pool = PlayerMetaGoalHelper::ActiveMetaGoalPool();
    auto const now = QzoSystemTime::Now();
    if (pool->ExpirationTime <= now || IsMigratedToUniversalRollOver()) return;
    pool->ExpirationTime = NextRefreshTime(CanMigrateToUniversalRollOverDirectly() ? now : NextRefreshTime(now));
    pool->Write();
}

std::vector<std::unique_ptr<IPlayerGoalMigrator>> GoalPlacementSchedulerStore::Migrators() {
    using Daily = FixedRollOverHourGoalPlacementScheduler;
    int const hour = SettingsStore::GetInt(Settings::GOALS_ROLL_OVER_HOUR);
    auto const day = static_cast<DayOfWeek>(SettingsStore::GetInt(Settings::GOALS_ROLL_OVER_DAY));
    std::vector<std::unique_ptr<IPlayerGoalMigrator>> migrators;
    migrators.push_back(std::make_unique<Daily>(GoalPlacement::AD_THEATRE_META, hour));
    migrators.push_back(std::make_unique<Daily>(GoalPlacement::AD_THEATRE, hour));
    if (ABTests::IsInactive(ABTests::RETENTION_GOALS))
        migrators.push_back(std::make_unique<Daily>(GoalPlacement::DAILY, hour));
    if (ABTests::IsActive(ABTests::GOAL_COMPLETION_REWARD))
        migrators.push_back(std::make_unique<MetaGoalPlacementScheduler>(hour, day));
    return migrators;
}

}
