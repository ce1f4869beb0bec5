/*
 * Keeps the player's meta goals: one at a time is active in the current pool, collects points, is
 * paid and gives way to the next. `AddProgress` raises a record and marks it complete at its
 * requirement; `ClaimActiveMetaGoal` pays it, counts the activation and starts another, which
 * takes over the spare points of the pool. Records and pool are shared through the run state, and
 * `Initialize` must have set the pool before it is used. A whole week, records and pool, can be
 * exchanged for another by its end time.
 */
#include "lobby/goals/PlayerMetaGoal.h"

#include "core/collections/ListExtensions.h"
#include "core/time/QzoSystemTime.h"
#include "data/local/Chapter.h"
#include "data/local/Transaction.h"
#include "data/settings/SettingsStore.h"
#include "engine/frame/RunState.h"
#include "lobby/goals/GoalPlacementLogic.h"
#include "lobby/goals/GoalPlacementSchedulers.h"
#include "lobby/stages/StageUnlockHelper.h"
#include "lobby/tutorial/FTUEManager.h"
#include "player/User.h"
#include "rewards/LateRewards.h"
#include "services/analytics/reports/ProgressReports.h"

using Model::PlayerMetaGoal;
using Model::PlayerMetaGoalPool;

namespace {

struct MetaGoalState {
    bool loaded = false;
    OrderedMap<std::string, PlayerMetaGoalStore::Record> records;
    std::shared_ptr<PlayerMetaGoalPool> pool;
};

MetaGoalState& MetaGoals() { return RunState<MetaGoalState>(); }

bool IsInPool(PlayerMetaGoal const& record) {
    auto const row = record.MetaGoal();
    return row && row->GoalPoolReference == MetaGoals().pool->Reference;
}

// Builds new objects, so a record held from before the call is no longer the one in the cache.
void ReadMetaGoals() {
    MetaGoals().records.clear();
    for (auto const& record : PlayerData::ReadAllFromDB<PlayerMetaGoal>())
        MetaGoals().records.insert_or_assign(record->Reference, record);
}

Chapter const& WeekOfStars() {
    static Chapter const chapter(
        "stars", {std::string(Describe<PlayerMetaGoal>::model), std::string(Describe<PlayerMetaGoalPool>::model)});
    return chapter;
}

std::string LastUnlockedStageReference() { return StageUnlockHelper::GetUserLastUnlockedStage()->Reference; }

int RunningDailyGoals() {
    auto const daily = GoalPlacementStore::DailyGoalPlacement();
    return daily ? static_cast<int>(daily->AssociatedPlayerGoals().WhereActive().size()) : 0;
}

}

bool Model::MetaGoalPool::HasTimeLimit() const {
    return SettingsStore::GetInt(Settings::GOALS_ROLL_OVER_DAY) >= 0 ||
           SettingsStore::GetInt(Settings::GOALS_ROLL_OVER_HOUR) >= 0;
}

// Leaves `Claimed` alone: `ClaimActiveMetaGoal` sets it through `MarkClaimed` in the same
// transaction. A row without a reward gives an empty grant, not none, so that the goal can still
// be closed.
std::optional<GrantedRewards> PlayerMetaGoal::ClaimReward(User& user) {
    auto const row = MetaGoal();
    if (!row || Claimed || !Complete) return std::nullopt;
    TransactionData data("meta_goal_reward_receive", Reference);
    Com::Tarv::Sqlite::Transaction transaction;
    auto granted = row->Reward ? user.Grant(*row->Reward, data, true) : GrantedRewards();
    Write();
    transaction.Commit();
    return granted;
}

void PlayerMetaGoal::Reset(bool resetActivations) {
    IsActive = Claimed = Complete = false;
    Progress = 0;
    if (resetActivations) NumActivations = 0;
    Write();
}

TimeSpan PlayerMetaGoalPool::TimeRemaining() const {
    return std::max(ExpirationTime - QzoSystemTime::Now(), TimeSpan{});
}

void PlayerMetaGoalPool::ToggleActivation(bool activate) {
    // The end is set only when the pool was not active; a further goal in the same week keeps the
    // end it has.
    if (activate && !Active)
        ExpirationTime =
            GoalPlacementSchedulerStore::PlayerMetaGoalPlacementScheduler()->NextRefreshTime(QzoSystemTime::Now());
    Active = activate;
    Write();
}

void PlayerMetaGoalPool::RunUntil(DateTime end) {
    if (ExpirationTime == end) return;
    ExpirationTime = end;
    EndBeforeClockWentBack = {};
    Write();
}

void PlayerMetaGoalPool::SetExcessPoints(int points) {
    ExcessPoints = points;
    Write();
}

namespace PlayerMetaGoalStore {

void Load(bool force) {
    if (MetaGoals().loaded && !force) return;
    // Set first, so that an unforced `Load` reached from the steps below returns at once.
    MetaGoals().loaded = true;
    MetaGoalStore::Load();
    FTUEStore::Load();
    ReadMetaGoals();
    FTUEManager::Initialize();
}

void Unload() {
    MetaGoals().loaded = false;
    MetaGoals().records.clear();
}

// Not a plain lookup: the first call for a goal creates its record and writes it. Null means that
// there is neither a record nor a row. A known record whose row is gone is still returned, so
// callers test `MetaGoal()` too.
Record Get(std::string const& reference) {
    if (auto const* known = MetaGoals().records.get_if(reference)) return *known;
    if (!MetaGoalStore::Contains(reference)) return nullptr;
    auto const record = std::make_shared<PlayerMetaGoal>(reference);
    record->Write();
    MetaGoals().records.insert_or_assign(reference, record);
    return record;
}

std::vector<Record> All(std::function<bool(PlayerMetaGoal const&)> const& holds) {
    std::vector<Record> found;
    for (auto const& [reference, record] : MetaGoals().records)
        if (!holds || holds(*record)) found.push_back(record);
    return found;
}

std::vector<std::string> AllMetaGoalReferences() {
    return ListExtensions::Map(All(), [](Record const& record) { return record->Reference; });
}

void Reset(std::string const& reference) {
    if (auto const* known = MetaGoals().records.get_if(reference)) (*known)->Delete();
    MetaGoals().records.erase(reference);
}

}

namespace PlayerMetaGoalHelper {

void Initialize() {
    auto const pool = SettingsStore::GetString(Model::Settings::META_GOAL_POOL).value_or("");
    MetaGoals().pool = PlayerData::Read(pool, std::make_shared<PlayerMetaGoalPool>(pool));
}

std::shared_ptr<PlayerMetaGoalPool> ActiveMetaGoalPool() { return MetaGoals().pool; }

Record GetActiveMetaGoal() {
    return ListExtensions::Find(PlayerMetaGoalStore::All(IsInPool), &PlayerMetaGoal::IsActive);
}

Record StartNewMetaGoal() {
    auto const picked = GetNewMetaGoalFromPool();
    InitializeNewMetaGoal(picked);
    return picked;
}

// `NumActivations` rises in `MarkClaimed`, so a goal that was started and not claimed stays
// available.
std::vector<MetaGoalStore::Row> GetAvailableMetaGoalsInPool() {
    return MetaGoalStore::All([](Model::MetaGoal const& row) {
        return row.GoalPoolReference == ActiveMetaGoalPool()->Reference &&
               PlayerMetaGoalStore::Get(row.Reference)->NumActivations < row.MaxActivations;
    });
}

Record GetNewMetaGoalFromPool() {
    auto const pool = ActiveMetaGoalPool()->MetaGoalPool();
    if (!pool) return nullptr;
    // When all goals are used up their counts go back to 0; the spare points of the pool stay.
    if (pool->CanReset && GetAvailableMetaGoalsInPool().empty()) ResetAllGoalsInPool(true, false);
    auto const available = GetAvailableMetaGoalsInPool();
    if (available.empty()) return nullptr;
    // In an ordered pool the lowest `Order` is taken until it is used up: two goals with a
    // `MaxActivations` of 2 come as 1, 1, 2, 2.
    auto const picked =
        pool->IsOrdered ? std::ranges::min(available, {}, &Model::MetaGoal::Order) : ListExtensions::PickOne(available);
    return PlayerMetaGoalStore::Get(picked->Reference);
}

static void CompleteOnceReached(PlayerMetaGoal const& record) {
    if (record.Progress >= record.MetaGoal()->GoalRequirement) MarkComplete(record.Reference);
}

void InitializeNewMetaGoal(Record const& picked) {
    // The last goal is reset before the new one is set up, since both can be the same record; the
    // other way round would wipe the new start.
    if (auto const last = GetActiveMetaGoal()) SetMetaGoalActive(last->Reference, false, true);
    if (!picked) return;
    auto const pool = ActiveMetaGoalPool();
    int const requirement = picked->MetaGoal()->GoalRequirement;
    picked->IsActive = true;
    picked->Progress += pool->ExcessPoints;
    picked->Write();
    // Points beyond this goal wait for the next: 14 on a requirement of 10 complete it at once and
    // leave 4. `ToggleActivation` writes the pool and so stores them.
    pool->ExcessPoints = std::max(0, picked->Progress - requirement);
    pool->ToggleActivation(true);
    QuizoraLogger::GoalsLogger::Receive(picked->Reference, StartDateString(), requirement, LastUnlockedStageReference(),
                                        META_TAG, 0, RunningDailyGoals());
    CompleteOnceReached(*picked);
}

void SetMetaGoalActive(std::string const& reference, bool active, bool write) {
    auto const record = PlayerMetaGoalStore::Get(reference);
    if (!record) return;
    record->IsActive = active;
    // Switching off goes through `Reset`, which also clears the progress and both marks but keeps
    // `NumActivations`.
    if (write) active ? record->Write() : record->Reset(false);
}

void AddProgress(std::string const& reference, int points) {
    auto const record = PlayerMetaGoalStore::Get(reference);
    if (!record || !record->MetaGoal()) return;
    int const requirement = record->MetaGoal()->GoalRequirement;
    QuizoraLogger::GoalsLogger::Progress(reference, StartDateString(), requirement, points, record->Progress,
                                         LastUnlockedStageReference(), META_TAG, 0);
    record->Progress = Clamped<int>(std::int64_t{record->Progress} + points);
    // Set from the whole progress, not added up: 8 + 5 on a requirement of 10 gives 3, and 2 more
    // give 5.
    if (record->Progress > requirement) ActiveMetaGoalPool()->SetExcessPoints(record->Progress - requirement);
    record->Write();
    CompleteOnceReached(*record);
}

void MarkComplete(std::string const& reference) {
    auto const record = PlayerMetaGoalStore::Get(reference);
    if (!record || !record->MetaGoal() || record->Complete) return;
    QuizoraLogger::GoalsLogger::Complete(reference, StartDateString(), record->MetaGoal()->GoalRequirement, 0,
                                         LastUnlockedStageReference(), META_TAG, 0, RunningDailyGoals());
    record->Complete = true;
    record->Write();
}

void MarkClaimed(std::string const& reference) {
    auto const record = PlayerMetaGoalStore::Get(reference);
    if (!record || record->Claimed) return;
    record->Claimed = true;
    ++record->NumActivations;
    record->Write();
}

std::optional<GrantedRewards> ClaimActiveMetaGoal(Model::User& user) {
    auto const active = GetActiveMetaGoal();
    if (active) CompleteOnceReached(*active);
    if (!active || !active->Complete || active->Claimed) return std::nullopt;
    Com::Tarv::Sqlite::Transaction transaction;
    // The order matters: `ClaimReward` refuses a goal marked as claimed, and the count has to go
    // up before the next goal is picked, or one that is used up could come again.
    auto granted = active->ClaimReward(user);
    MarkClaimed(active->Reference);
    StartNewMetaGoal();
    transaction.Commit();
    return granted;
}

// A progress of 25 with goals of 10 pays two and starts the third at 5. The number of goals bounds
// the loop where it might not end by itself, as with goals of requirement 0 in a pool that can be
// reset.
void PayWhatIsReached(Model::User& user) {
    // Spare stars may have reached the next one, too.
    for (int left = MetaGoalStore::Count(); left > 0; --left) {
        auto const granted = ClaimActiveMetaGoal(user);
        if (!granted) return;
        LateRewards::Add(*granted);
    }
}

void ResetAllGoalsInPool(bool resetActivations, bool resetPool) {
    if (resetPool) {
        ActiveMetaGoalPool()->Active = false;
        ActiveMetaGoalPool()->EndBeforeClockWentBack = {};
        // This call also writes the two fields set above.
        ActiveMetaGoalPool()->SetExcessPoints(0);
    }
    for (auto const& record : PlayerMetaGoalStore::All(IsInPool)) record->Reset(resetActivations);
}

bool HasPutAsideWeekUntil(DateTime end) {
    return ActiveMetaGoalPool()->ExpirationTime > end && WeekOfStars().Read(TimeTools::StringFromDate(end));
}

bool GoOnWithWeekUntil(DateTime end) {
    auto const pool = ActiveMetaGoalPool();
    // The running week goes by the later of its two ends. If it cannot be exchanged for the one
    // until `end`, nothing more is done here.
    DateTime const former = std::max(pool->ExpirationTime, pool->EndBeforeClockWentBack);
    if (former != end) {
        if (!WeekOfStars().Turn(TimeTools::StringFromDate(former), TimeTools::StringFromDate(end))) return false;
        ReadMetaGoals();
        Initialize();
    }
    // Asked for anew, because `Initialize` may have replaced the pool object, and `pool` would
    // still be that of the former week.
    ActiveMetaGoalPool()->RunUntil(end);
    return true;
}

std::string StartDateString() {
    auto const scheduler = Model::GoalPlacementSchedulerStore::PlayerMetaGoalPlacementScheduler();
    return TimeTools::StringFromDate(scheduler->CalculateStartTime(*ActiveMetaGoalPool()));
}

}
