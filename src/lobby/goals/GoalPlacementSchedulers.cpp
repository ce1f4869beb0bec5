/*
 * Decides when a placement's goals are due, retires old ones and creates their successors. An
 * update first pays what is owed, then either takes everything back because the feature is off or,
 * if the refresh is due, picks, retires and creates in that order. Subclasses change the refresh
 * time, the retirement and the count of goals through virtual methods, while the weekly meta goal
 * has its own flow around one stored pool. The store functions at the end choose schedulers by
 * settings and tests, and the lobby check runs the core ones before it looks for news.
 */
#include "lobby/goals/GoalPlacementSchedulers.h"

#include "app/Quizora.h"
#include "core/chance/DataStructureTools.h"
#include "core/time/QzoSystemTime.h"
#include "data/settings/ABTests.h"
#include "data/settings/SettingsStore.h"
#include "events/leagues/LeagueSeason.h"
#include "lobby/features/FeatureManager.h"
#include "lobby/goals/GoalPlacementLogic.h"
#include "lobby/goals/PlayerGoalHelper.h"
#include "lobby/goals/PlayerMetaGoal.h"
#include "player/PlayerStats.h"

namespace Model {
namespace {

using Utilities::PlayerGoalHelper::RetireGoalsAndLog;

// The clamp keeps a setting out of range usable: 30 becomes 23, and -1 becomes 0.
int RollOverHour() { return std::clamp(SettingsStore::GetInt(Settings::GOALS_ROLL_OVER_HOUR), 0, 23); }
DayOfWeek RollOverDay() {
    return static_cast<DayOfWeek>(std::clamp(SettingsStore::GetInt(Settings::GOALS_ROLL_OVER_DAY), 0, 6));
}

bool LiesOnRollOverHour(DateTime time, int hour) {
    return time.Hour() == hour && DateTimeExtensions::Floor(time, 1h) == time;
}

DateTime NextRollOver(DateTime from, int hour) {
    // The floor puts the result on the full hour, which `LiesOnRollOverHour` demands of a goal's
    // end: 05:20 becomes 05:00.
    return DateTimeExtensions::Floor(DateTimeExtensions::IncrementInHoursUntilNext(from, hour), 1h);
}

// The hour is settled first, then the day. With Monday at 5, Sunday 14:00 leads to Monday 05:00,
// which is kept; Monday 06:00 leads to Tuesday 05:00 and from there on to the following Monday.
DateTime NextRollOver(DateTime from, int hour, DayOfWeek day) {
    auto const next = NextRollOver(from, hour);
    return next.Weekday() == day ? next : DateTimeExtensions::IncrementInDaysUntilNext(next, day);
}

// A scheduler with an empty feature name doesn't depend on a feature and is never switched off.
bool IsSwitchedOff(std::string const& feature) { return !feature.empty() && FeatureManager::IsUnavailable(feature); }

}

// A null row is replaced by a placeholder, so that the other methods can use `placement` without a
// null check.
GoalPlacementScheduler::GoalPlacementScheduler(GoalPlacementStore::Row scheduled, std::string feature)
    : placement(scheduled ? std::move(scheduled) : std::make_shared<GoalPlacement>(GoalPlacement{.Reference = "none"}))
    , featureReference(std::move(feature)) {}

DateTime GoalPlacementScheduler::NextRefreshTime(DateTime from) const {
    return from + std::chrono::hours(placement->RefreshIntervalHours);
}

// There are two reasons to be ready: the feature is off but goals are left to take back, or places
// are free, the refresh time has come and the segment offers enough goals.
bool GoalPlacementScheduler::IsReadyForUpdate(User const& user, PlayerStats const& stats) const {
    if (FeatureUnavailable() && !placement->AssociatedPlayerGoals().All().empty()) return true;
    return IsTimeToGenerateMissingGoal(user, stats) && HasSufficientGoalsInTopQualifyingSegment(user, stats);
}

void GoalPlacementScheduler::UpdateIfNecessary(User const& user, PlayerStats const& stats) {
    // Owed goals are paid before either branch gets to retire any.
    Utilities::PlayerGoalHelper::PayOwedGoals();
    FeatureUnavailable() ? RetireGoalPlacement() : PickNewAndRetireOldGoalsIfNecessary(user, stats);
}

void GoalPlacementScheduler::PickNewAndRetireOldGoalsIfNecessary(User const& user, PlayerStats const& stats) {
    if (!IsReadyForUpdate(user, stats)) return;
    // Picked before the old goals leave, which keep their like away while they cool down.
    auto const picked =
        placement->PickNextQualifyingGoalCandidates(GetNumberOfGoalsToGenerateOnNextRefresh(user, stats), user, stats);
    GoalRetirementPolicy();
    // One reading of the clock serves as both the start and the base of the end, so the two can't
    // fall on different sides of a roll-over.
    auto const now = QzoSystemTime::Now();
    Utilities::PlayerGoalHelper::CreateNewGoals(*placement, picked, user, now, CalculateGoalExpirationDate(now), stats);
}

bool GoalPlacementScheduler::FeatureUnavailable() const { return IsSwitchedOff(featureReference); }

DateTime GoalPlacementScheduler::CalculateGoalExpirationDate(DateTime start) const {
    // The duration is compared with the room left before the maximum, because adding first could
    // overflow. Retention goals last `TimeSpan::max()` and so end at `MaxValue`.
    return GoalDuration() > DateTime::MaxValue() - start ? DateTime::MaxValue() : start + GoalDuration();
}

void GoalPlacementScheduler::GoalRetirementPolicy() {
    auto const expired = placement->AssociatedPlayerGoals().WhereExpired();
    if (!expired.empty()) PlayerGoalStore::PutAside();
    RetireGoalsAndLog(expired);
}

void GoalPlacementScheduler::RetireGoalPlacement() {
    auto const goals = placement->AssociatedPlayerGoals().All();
    // Finished goals are paid while they still exist; after the next line they are retired.
    Utilities::PlayerGoalHelper::PayFinishedGoals(goals);
    RetireGoalsAndLog(goals);
}

int GoalPlacementScheduler::GetNumberOfGoalsToGenerateOnNextRefresh(User const& user, PlayerStats const& stats) const {
    // With 3 places free and a limit of 1, one goal comes per refresh. The result can be zero or
    // negative when no place is free, but `IsTimeToGenerateMissingGoal` stops the refresh then.
    return std::min(GetPlacementMissingGoalCount(user, stats), placement->MaxGoalsGeneratedPerRefresh);
}

int GoalPlacementScheduler::GetPlacementMissingGoalCount(User const& user, PlayerStats const& stats) const {
    // A claimed goal that is still active keeps its place: a segment of 3 with 2 active goals,
    // claimed or not, leaves 1 missing.
    return placement->NumberOfGoalsInTopQualifyingSegment(user, stats) -
           static_cast<int>(placement->AssociatedPlayerGoals().WhereActive().size());
}

bool GoalPlacementScheduler::IsTimeToGenerateMissingGoal(User const& user, PlayerStats const& stats) const {
    return QzoSystemTime::Now() >= NextRefreshTime(placement->CurrentPlayerData()->LastRefreshDate) &&
           GetPlacementMissingGoalCount(user, stats) > 0;
}

// With the base count this always holds, since the missing goals can't exceed the segment's
// number. It matters for retention goals, whose count comes from `MaxGoalCount`: if 3 are to be
// made and the segment has 2, the refresh waits.
bool GoalPlacementScheduler::HasSufficientGoalsInTopQualifyingSegment(User const& user,
                                                                      PlayerStats const& stats) const {
    return placement->NumberOfGoalsInTopQualifyingSegment(user, stats) >=
           GetNumberOfGoalsToGenerateOnNextRefresh(user, stats);
}

DateTime FixedRollOverHourGoalPlacementScheduler::NextRefreshTime(DateTime from) const {
    return NextRollOver(from, rollOverHour);
}

void FixedRollOverHourGoalPlacementScheduler::GoalRetirementPolicy() {
    GoalPlacementScheduler::GoalRetirementPolicy();
    // Goals that end off the common hour are dropped early if the player has begun none of the
    // unclaimed ones, so no progress is lost.
    if (CanMigrateToUniversalRollOverDirectly()) RetireGoalsAndLog(placement->AssociatedPlayerGoals().All());
}

bool FixedRollOverHourGoalPlacementScheduler::IsMigratedToUniversalRollOver() const {
    // Without active goals this is true, so an empty placement needs no migration.
    return std::ranges::all_of(placement->AssociatedPlayerGoals().WhereActive(), [&](auto const& goal) {
        return LiesOnRollOverHour(goal->ExpirationDate(), rollOverHour);
    });
}

bool FixedRollOverHourGoalPlacementScheduler::CanMigrateToUniversalRollOverDirectly() const {
    // Claimed goals are left out of the progress test, since their reward has already been given.
    return !IsMigratedToUniversalRollOver() &&
           std::ranges::all_of(placement->AssociatedPlayerGoals().WhereActiveUnclaimed(),
                               [](auto const& goal) { return goal->Progress == 0; });
}

void FixedRollOverHourGoalPlacementScheduler::MigrateAllAssociatedPlayerGoalsIfNecessary() {
    for (auto const& goal : placement->AssociatedPlayerGoals().All()) {
        // Both conditions are asked again for each goal, because every new end date can change the
        // answer for the whole placement.
        if (goal->IsExpired() || IsMigratedToUniversalRollOver()) continue;
        auto const now = QzoSystemTime::Now();
        // With hour 5 and now Monday 14:00, untouched goals end on Tuesday 05:00. If one has been
        // begun, the start moves to Tuesday 05:00 and the end to Wednesday 05:00. The weekly
        // subclass adds a week in the same way.
        auto const start = CanMigrateToUniversalRollOverDirectly() ? now : NextRefreshTime(now);
        goal->SetExpirationDate(NextRefreshTime(start));
    }
}

DateTime FixedRollOverDayAndHourGoalPlacementScheduler::NextRefreshTime(DateTime from) const {
    return NextRollOver(from, rollOverHour, rollOverDay);
}

// A weekly goal must end on the right weekday as well as on the hour.
bool FixedRollOverDayAndHourGoalPlacementScheduler::IsMigratedToUniversalRollOver() const {
    return FixedRollOverHourGoalPlacementScheduler::IsMigratedToUniversalRollOver() &&
           std::ranges::all_of(placement->AssociatedPlayerGoals().WhereActive(),
                               [&](auto const& goal) { return goal->ExpirationDate().Weekday() == rollOverDay; });
}

CoreRetentionGoalPlacementScheduler::CoreRetentionGoalPlacementScheduler()
    : GoalPlacementScheduler(GoalPlacementStore::Get(GoalPlacement::RETENTION), FeatureManager::GOALS) {}

void CoreRetentionGoalPlacementScheduler::GoalRetirementPolicy() {
    GoalPlacementScheduler::GoalRetirementPolicy();
    auto const claimed = placement->AssociatedPlayerGoals().WhereActiveClaimed();
    // At most one claimed goal leaves per refresh, though it hasn't expired; other claimed goals
    // wait for later refreshes.
    if (!claimed.empty()) claimed.front()->RetireAndLogIfNecessary();
}

int CoreRetentionGoalPlacementScheduler::GetNumberOfGoalsToGenerateOnNextRefresh(User const& user,
                                                                                 PlayerStats const& stats) const {
    // Until the player has been introduced to the goals, the limit per refresh doesn't apply: with
    // 3 places and a limit of 1, all 3 are filled at once.
    if (!placement->CurrentPlayerData()->IntroducedToUser) return GetPlacementMissingGoalCount(user, stats);
    return GoalPlacementScheduler::GetNumberOfGoalsToGenerateOnNextRefresh(user, stats);
}

int CoreRetentionGoalPlacementScheduler::GetPlacementMissingGoalCount(User const&, PlayerStats const&) const {
    // Unlike in the base class, a claimed goal frees its place at once: with a maximum of 3, two
    // unclaimed and one claimed goal leave 1 missing.
    return placement->MaxGoalCount - static_cast<int>(placement->AssociatedPlayerGoals().WhereActiveUnclaimed().size());
}

DateTime MetaGoalPlacementScheduler::NextRefreshTime(DateTime from) const {
    return NextRollOver(from, rollOverHour, rollOverDay);
}

bool MetaGoalPlacementScheduler::IsReadyForUpdate(User const&, PlayerStats const&) const {
    if (FeatureUnavailable() && PlayerMetaGoalHelper::GetActiveMetaGoal()) return true;
    DateTime const now = QzoSystemTime::Now();
    // Besides the ordinary end of the pool, two clock changes call for an update: an end too far
    // ahead, and a week put aside that has the same end as the current one.
    return PlayerMetaGoalHelper::ActiveMetaGoalPool()->ExpirationTime <= now || BeganFarAhead() ||
           PlayerMetaGoalHelper::HasPutAsideWeekUntil(NextRefreshTime(now));
}

// With a clock set back, a pool may run on for some weeks, but not for years.
bool MetaGoalPlacementScheduler::BeganFarAhead() const {
    // The 35 days allow five weeks beyond the next roll-over; a pool that ends later than that
    // counts as begun far ahead.
    auto const latestEnd = NextRefreshTime(QzoSystemTime::Now()) + std::chrono::days(35);
    return PlayerMetaGoalHelper::ActiveMetaGoalPool()->ExpirationTime > latestEnd;
}

// The stars of the last day's goals count for the week that ends with it.
void MetaGoalPlacementScheduler::UpdateIfNecessary(User const& user, PlayerStats const& stats) {
    Utilities::PlayerGoalHelper::PayOwedGoals();
    if (!FeatureUnavailable()) return PickNewAndRetireOldGoalsIfNecessary(user, stats);
    // An inactive pool is left alone, so updates while the feature is off neither pay nor reset
    // it.
    if (!PlayerMetaGoalHelper::ActiveMetaGoalPool()->Active) return;
    // What the player has reached is paid out before the reset takes the goals back.
    PlayerMetaGoalHelper::PayWhatIsReached(*Quizora::User);
    PlayerMetaGoalHelper::ResetAllGoalsInPool(true, true);
}

void MetaGoalPlacementScheduler::PickNewAndRetireOldGoalsIfNecessary(User const& user, PlayerStats const& stats) {
    if (!IsReadyForUpdate(user, stats)) return;
    DateTime const now = QzoSystemTime::Now();
    DateTime const end = NextRefreshTime(now);
    auto const pool = PlayerMetaGoalHelper::ActiveMetaGoalPool();
    // A pool that ends too far ahead is cut short rather than replaced, unless a week put aside
    // can take over.
    if (BeganFarAhead() && !PlayerMetaGoalHelper::HasPutAsideWeekUntil(end)) return EndThisWeek();
    // Only a pool that has ended is paid here. If the coming end equals the one stored by
    // `EndThisWeek`, the clock has returned to the week that was cut short, and this payment is
    // left out.
    if (pool->ExpirationTime <= now && pool->EndBeforeClockWentBack != end)
        PlayerMetaGoalHelper::PayWhatIsReached(*Quizora::User);
    // A week that can be continued until `end` takes precedence; the reset and the new meta goal
    // follow only if there is none.
    if (PlayerMetaGoalHelper::GoOnWithWeekUntil(end)) return;
    PlayerMetaGoalHelper::ResetAllGoalsInPool(true, true);
    PlayerMetaGoalHelper::StartNewMetaGoal();
}

// The stars stay, and no prize comes twice.
void MetaGoalPlacementScheduler::EndThisWeek() const {
    auto const pool = PlayerMetaGoalHelper::ActiveMetaGoalPool();
    // The later date is kept, so cutting the pool short a second time doesn't lose the original
    // end.
    pool->EndBeforeClockWentBack = std::max(pool->EndBeforeClockWentBack, pool->ExpirationTime);
    pool->ExpirationTime = NextRefreshTime(QzoSystemTime::Now());
    pool->Write();
}

void MetaGoalPlacementScheduler::MigrateAllAssociatedPlayerGoalsIfNecessary() {
    auto const pool = PlayerMetaGoalHelper::ActiveMetaGoalPool();
    auto const now = QzoSystemTime::Now();
    // A pool that has already ended is left to the ordinary refresh, which pays it.
    if (pool->ExpirationTime <= now || IsMigratedToUniversalRollOver()) return;
    // An untouched pool ends at the next weekly roll-over, and one already begun at the roll-over
    // after that, so the player loses no time.
    pool->ExpirationTime = NextRefreshTime(CanMigrateToUniversalRollOverDirectly() ? now : NextRefreshTime(now));
    pool->Write();
}

bool MetaGoalPlacementScheduler::FeatureUnavailable() const { return IsSwitchedOff(featureReference); }

// Works back from the end of the pool to the roll-over day before it and sets the roll-over hour.
// The result is an empty date if the pool has no row or no time limit, or has never run, which an
// end before the epoch shows.
DateTime MetaGoalPlacementScheduler::CalculateStartTime(PlayerMetaGoalPool const& pool) const {
    auto const row = pool.MetaGoalPool();
    bool const hasNeverRun = pool.ExpirationTime < TimeTools::Epoch();
    if (!row || !row->HasTimeLimit() || hasNeverRun) return {};
    auto const day = DateTimeExtensions::DecrementInDaysUntilNext(pool.ExpirationTime, rollOverDay);
    return {day.Year(), day.Month(), day.Day(), rollOverHour};
}

bool MetaGoalPlacementScheduler::IsMigratedToUniversalRollOver() const {
    auto const end = PlayerMetaGoalHelper::ActiveMetaGoalPool()->ExpirationTime;
    return LiesOnRollOverHour(end, rollOverHour) && end.Weekday() == rollOverDay;
}

bool MetaGoalPlacementScheduler::CanMigrateToUniversalRollOverDirectly() const {
    auto const active = PlayerMetaGoalHelper::GetActiveMetaGoal();
    // Zero progress alone isn't enough, as a later goal of the pool may have just begun; the
    // active goal must also be the first in order and never activated.
    return !active ||
           (!active->Claimed && active->Progress == 0 && active->NumActivations == 0 && active->MetaGoal()->Order == 0);
}

namespace GoalPlacementSchedulerStore {
namespace {

auto EveryDay(char const* placement, char const* feature) {
    return std::make_shared<FixedRollOverHourGoalPlacementScheduler>(GoalPlacementStore::Get(placement), RollOverHour(),
                                                                     feature);
}

}

std::shared_ptr<FixedRollOverHourGoalPlacementScheduler> DailyGoalPlacementScheduler() {
    return EveryDay(GoalPlacement::DAILY, FeatureManager::GOALS);
}

std::shared_ptr<CoreRetentionGoalPlacementScheduler> DailyRetentionGoalPlacementScheduler() {
    return std::make_shared<CoreRetentionGoalPlacementScheduler>();
}

std::shared_ptr<GoalPlacementScheduler> CoreDailyGoalPlacementScheduler() {
    if (GoalPlacementStore::DailyGoalIsRetentionGoals()) return DailyRetentionGoalPlacementScheduler();
    return DailyGoalPlacementScheduler();
}

std::shared_ptr<GoalPlacementScheduler> WeeklyGoalPlacementScheduler() {
    return std::make_shared<FixedRollOverDayAndHourGoalPlacementScheduler>(
        GoalPlacementStore::WeeklyGoalPlacement(), RollOverHour(), RollOverDay(), FeatureManager::GOALS);
}

std::shared_ptr<MetaGoalPlacementScheduler> PlayerMetaGoalPlacementScheduler() {
    return std::make_shared<MetaGoalPlacementScheduler>(RollOverHour(), RollOverDay(), FeatureManager::GOALS);
}

// The return type is the bare interface, because the meta goal scheduler doesn't derive from
// `GoalPlacementScheduler`.
std::shared_ptr<IPlayerGoalScheduler> CoreWeeklyGoalPlacementScheduler() {
    if (ABTests::IsActive(ABTests::GOAL_COMPLETION_REWARD)) return PlayerMetaGoalPlacementScheduler();
    return WeeklyGoalPlacementScheduler();
}

std::shared_ptr<FixedRollOverHourGoalPlacementScheduler> AdTheatreMetaGoalPlacementScheduler() {
    return EveryDay(GoalPlacement::AD_THEATRE_META, FeatureManager::AD_THEATRE);
}

std::shared_ptr<FixedRollOverHourGoalPlacementScheduler> AdTheatreGoalPlacementScheduler() {
    return EveryDay(GoalPlacement::AD_THEATRE, FeatureManager::AD_THEATRE);
}

// `Update` follows this order, weekly first. The week can still end correctly, since each
// scheduler pays owed goals before it does anything else.
Schedulers CoreSchedulers() { return {CoreWeeklyGoalPlacementScheduler(), CoreDailyGoalPlacementScheduler()}; }
Schedulers AdTheatreSchedulers() { return {AdTheatreMetaGoalPlacementScheduler(), AdTheatreGoalPlacementScheduler()}; }
Schedulers All() { return DataStructureTools::ConcatLists(CoreSchedulers(), AdTheatreSchedulers()); }

std::vector<std::shared_ptr<IPlayerGoalMigrator>> Migrators() {
    std::vector<std::shared_ptr<IPlayerGoalMigrator>> migrators{AdTheatreMetaGoalPlacementScheduler(),
                                                                AdTheatreGoalPlacementScheduler()};
    // Retention goals follow no fixed hour and their scheduler is no migrator, so the daily
    // placement is added only when they are not in use.
    if (!GoalPlacementStore::DailyGoalIsRetentionGoals()) migrators.push_back(DailyGoalPlacementScheduler());
    if (ABTests::IsActive(ABTests::GOAL_COMPLETION_REWARD)) migrators.push_back(PlayerMetaGoalPlacementScheduler());
    return migrators;
}

// A player must be signed in, as `Quizora::User` and the stats are dereferenced without a check.
void Update(Schedulers const& schedulers) {
    for (auto const& scheduler : schedulers)
        scheduler->UpdateIfNecessary(*Quizora::User, *PlayerStats::GetUserInstance());
}

}

}

namespace Utilities::GoalPlacementHelper {

bool UpdateAndDetermineIfShouldShowCoreGoalsOnLobbyEnter(Model::User const& user, PlayerStats const& stats) {
    if (!FeatureManager::Introduced(FeatureManager::GOALS) || FeatureManager::IsUnavailable(FeatureManager::GOALS))
        return false;
    // This also holds for an empty list: without active goals the function returns before the
    // schedulers run.
    if (std::ranges::all_of(PlayerGoalStore::AllActive(), &Model::PlayerGoal::RewardClaimed)) return false;
    // While a league result is pending, the goals are neither shown nor refreshed here.
    if (IsSuppressedBecauseOfRollover()) return false;
    for (auto const& scheduler : Model::GoalPlacementSchedulerStore::CoreSchedulers())
        scheduler->UpdateIfNecessary(user, stats);
    // Asked after the updates, so that goals which have just been created or retired are taken
    // into account.
    return std::ranges::any_of(GoalPlacementStore::AllActiveCore(), [](auto const& placement) {
        return !placement->CurrentPlayerData()->IntroducedToUser || placement->HasPlayerGoalWithUnseenProgress();
    });
}

bool IsSuppressedBecauseOfRollover() { return LeaguesHelper::PendingSeasonResult() != nullptr; }

}
