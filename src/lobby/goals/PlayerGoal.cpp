/*
 * Keeps the goals given to the player, how far each has come, and the dates of the placements they
 * belong to. Progress is collected as pending, then applied within the requirement, and a finished
 * goal pays once. Load reads the records and compares their dates with the clock: goals whose day
 * is over are put aside as a chapter, earlier ones may be taken up again when the clock has moved,
 * and Replace repairs or clears what remains. Goals and placements share one state for the run, so
 * reading the goals again also drops the cached placements.
 */
#include "lobby/goals/PlayerGoal.h"

#include "core/collections/ListExtensions.h"
#include "core/time/QzoSystemTime.h"
#include "data/local/Chapter.h"
#include "data/local/StoredDate.h"
#include "data/local/Transaction.h"
#include "engine/frame/RunState.h"
#include "events/battlepass/BattlePassPoints.h"
#include "lobby/goals/GoalHelper.h"
#include "lobby/goals/PlayerGoalHelper.h"
#include "lobby/stages/StageUnlockHelper.h"
#include "player/User.h"

using Model::PlayerGoal;
using Model::PlayerGoalPlacement;

namespace {

struct GivenGoals {
    bool loaded = false;
    std::vector<PlayerGoalStore::Goal> goals;
    std::map<std::string, std::shared_ptr<PlayerGoalPlacement>> placements;
};

GivenGoals& Given() { return RunState<GivenGoals>(); }

// Caps the end at MaxValue, comparing first because the sum itself could overflow. The placement
// must exist; Repair checks IsValid before it calls this.
DateTime EndOfPeriod(PlayerGoal const& goal) {
    auto const period = std::chrono::hours(goal.GoalPlacementModel()->RefreshIntervalHours);
    return period > DateTime::MaxValue() - goal.StartDate ? DateTime::MaxValue() : goal.StartDate + period;
}

// Given while the clock ran ahead. It keeps its progress, and pays no second time.
void BeginAgain(PlayerGoal& goal, DateTime start) {
    // Taken before the start changes: a goal from day 10 to day 11 that begins again on day 3 ends
    // on day 4. SetExpirationDate then saves both dates.
    auto const length = goal.ExpirationDate() - goal.StartDate;
    goal.StartDate = start;
    goal.SetExpirationDate(start + length);
    // No others join them.
    if (auto const placement = goal.GoalPlacementModel()) placement->CurrentPlayerData()->SetLastRefreshDate(start);
}

void Repair(PlayerGoal& goal) {
    if (auto const start = BeginningOrNow(goal.StartDate); start != goal.StartDate) {
        // Remembers the latest start that was moved, so that ReadGoals can restore it once the
        // clock gets there.
        goal.StartBeforeClockWentBack = std::max(goal.StartBeforeClockWentBack, goal.StartDate);
        BeginAgain(goal, start);
    }
    if (goal.IsValid() && goal.ExpirationDate() <= goal.StartDate) goal.SetExpirationDate(EndOfPeriod(goal));
}

}

DateTime PlayerGoal::ExpirationDate() const { return ReadStoredDate("PlayerGoal", ExpirationDateString); }
TimeSpan PlayerGoal::TimeRemaining() const { return std::max(ExpirationDate() - QzoSystemTime::Now(), TimeSpan{}); }

bool PlayerGoal::IsValid() const {
    auto const placement = GoalPlacementModel();
    auto const goal = GoalModel();
    return placement && goal && goal->Enabled && placement->IsAssociatedWithGoal(*goal);
}

bool PlayerGoal::CanBeDiscarded() const {
    // IsValid comes first because it proves that the goal and the placement read below exist. A
    // reward still to be claimed keeps the goal.
    if (!IsValid() || !GoalModel()->IsRetentionGoal() || CanClaimReward()) return false;
    auto const placement = GoalPlacementModel();
    auto const since =
        Utilities::GoalHelper::IndependentTimers() ? StartDate : placement->CurrentPlayerData()->LastRefreshDate;
    // More than the interval must have passed: with 24 hours, exactly 24 are not enough.
    return TotalHours(QzoSystemTime::Now() - since) > placement->RefreshIntervalHours;
}

void PlayerGoal::SetNewGoalAndLog(GoalPlacement const& placement, Goal const& goal, User const& user, DateTime start,
                                  DateTime end, PlayerStats const& stats) {
    // Must run before the fields are filled, as it may log the goal that held this record and then
    // clears the references.
    RetireAndLogIfNecessary();
    GoalPlacementReference = placement.Reference;
    GoalReference = goal.Reference;
    StageReference = StageUnlockHelper::GetUserLastUnlockedStage()->Reference;
    StartDate = start;
    StartBeforeClockWentBack = {};
    ExpirationDateString = TimeTools::StringFromDate(end);
    // A player whose averages are 0 is not paid for nothing.
    float const days = static_cast<float>(placement.RefreshIntervalHours) / 24;
    // The requirement is for one period: 12 hours are passed as 0.5 days. It depends on the stage
    // set above.
    ProgressRequirement = std::max(1, goal.GetUserDependantProgressRequirement(user, stats, StageReference, days));
    // Saves all the fields set above, so none is written on its own.
    ResetAllProgress();
    Utilities::PlayerGoalHelper::LogGoalReceived(*this);
}

void PlayerGoal::SetStartDate(DateTime date) {
    StartDate = date;
    Write();
}

void PlayerGoal::SetExpirationDate(DateTime date) {
    ExpirationDateString = TimeTools::StringFromDate(date);
    Write();
}

void PlayerGoal::AddPendingProgress(int difference) {
    CurrentPendingProgress = Clamped<int>(std::int64_t{CurrentPendingProgress} + difference);
}

// Progress 8 of 10 with 5 pending becomes 10, and the surplus is lost; with -12 pending it becomes
// 0. The pending amount is emptied as it is read, so a second call adds nothing.
void PlayerGoal::ApplyPendingProgress() {
    int const reached = Clamped<int>(std::int64_t{Progress} + std::exchange(CurrentPendingProgress, 0));
    Progress = std::max(0, std::min(reached, ProgressRequirement));
    Write();
}

void PlayerGoal::IncrementGamesPlayedCount() {
    ++GamesPlayed;
    Write();
}

void PlayerGoal::RecordProgressSeenByUser() {
    ProgressLastSeen = Progress;
    Write();
}

// This also opens the reward again, so it belongs to a newly given goal.
void PlayerGoal::ResetAllProgress() {
    Progress = ProgressLastSeen = GamesPlayed = CurrentPendingProgress = 0;
    RewardClaimed = false;
    Write();
}

std::optional<GrantedRewards> PlayerGoal::ClaimReward(User& user, TransactionData& data) {
    auto const goal = GoalModel();
    if (!goal || RewardClaimed || !ProgressCompleted()) return std::nullopt;
    Com::Tarv::Sqlite::Transaction transaction;
    // Set before the grant, but saved by the Write below in the same transaction, so the reward
    // and the mark are stored together.
    RewardClaimed = true;
    auto rewards = goal->RewardsReplacedByAltIfNeeded();
    Model::ItemAmounts collected;
    // The points of the battle pass go their own way and must not be granted twice. With 100 coins
    // and 20 points, the points are added here, the coins are granted below, and the answer names
    // both.
    std::erase_if(rewards, [&](Model::ItemAmountWithData const& reward) {
        if (!BattlePassPoints::AreCollected(reward.ItemReference)) return false;
        BattlePassPoints::Add(reward.ItemReference, reward.Amount(), BattlePassPoints::Source::Goal, GoalReference);
        collected.Add(reward.ItemAmount());
        return true;
    });
    auto granted = user.Grant(rewards, data);
    Write();
    transaction.Commit();
    granted.Append(GrantedRewards(collected));
    return granted;
}

void PlayerGoal::RetireAndLogIfNecessary() {
    // The log needs the goal's references, so clearing comes after it. A goal that has not expired
    // is cleared without a log.
    if (GoalModel() && IsExpired()) Utilities::PlayerGoalHelper::LogGoalEnded(*this);
    ClearAllData();
}

// The record stays as an empty slot for GetEmptyPlayerGoal; its dates and progress are left as
// they were.
void PlayerGoal::ClearAllData() {
    if (GoalReference.empty() && GoalPlacementReference.empty()) return;
    GoalPlacementReference.clear();
    GoalReference.clear();
    Write();
}

void PlayerGoal::FixBrokenStageReferencesIfNecessary(std::string const& defaultStageReference) {
    if (!GoalReference.empty() && !StageStore::Contains(StageReference)) StageReference = defaultStageReference;
}

std::shared_ptr<PlayerGoalPlacement> PlayerGoalPlacement::GetPlayerDataFor(GoalPlacement const& placement) {
    // A reference into the map, so that filling it below also fills the cache and later callers
    // change the same object.
    auto& record = Given().placements[placement.Reference];
    if (record) return record;
    auto const key = placement.Reference + GOALPOOL_DATABASE_SUFFIX;
    record = PlayerData::Read(key, std::make_shared<PlayerGoalPlacement>(key));
    record->LastRefreshDate = PastOrNever(record->LastRefreshDate);
    return record;
}

void PlayerGoalPlacement::ClearCache() { Given().placements.clear(); }

void PlayerGoalPlacement::RecordGoalIntroducedToUser() {
    if (!std::exchange(IntroducedToUser, true)) Write();
}

void PlayerGoalPlacement::SetLastRefreshDate(DateTime time) {
    LastRefreshDate = time;
    Write();
}

namespace PlayerGoalStore {

// The goals of all placements with their dates, by the moment at which the newest of them was given.
static Chapter const& DayOfGoals() {
    static Chapter const chapter(
        "goals", {std::string(Describe<PlayerGoal>::model), std::string(Describe<PlayerGoalPlacement>::model)});
    return chapter;
}

static DateTime NewestStart(std::vector<Goal> const& goals) {
    DateTime newest;
    // Emptied records still carry their old dates and are passed over.
    for (auto const& goal : goals)
        if (!goal->GoalReference.empty()) newest = std::max({newest, goal->StartDate, goal->StartBeforeClockWentBack});
    return newest;
}

// Where the clock had gone back and is right again, they go on in their own day.
static std::vector<Goal> ReadGoals() {
    // The dates in the database may have been exchanged since, so the placements must be read
    // afresh as well.
    PlayerGoalPlacement::ClearCache();
    auto records = PlayerData::ReadAllFromDB<PlayerGoal>();
    // The mark is emptied as it is passed on and saved by BeginAgain, so a goal is not moved again
    // by the next reading.
    for (auto const& goal : records)
        if (goal->StartBeforeClockWentBack != DateTime() && goal->StartBeforeClockWentBack <= QzoSystemTime::Now())
            BeginAgain(*goal, std::exchange(goal->StartBeforeClockWentBack, {}));
    return records;
}

static bool IsOver(Goal const& goal) { return goal->GoalModel() && goal->IsExpired(); }

void Load(bool force) {
    if (Given().loaded && !force) return;
    GoalStore::Load(force);
    GoalPlacementStore::Load(force);
    StageStore::Load(force);
    auto records = ReadGoals();
    // Without the server's time, or while a goal is owed, nothing is put aside or brought back.
    if (QzoSystemTime::HasServerTime() && std::ranges::none_of(records, &PlayerGoal::IsOwed)) {
        // AllExpired and PutAside look here, so the records must be in place before they are
        // asked.
        Given().goals = records;
        bool const dayIsOver = !AllExpired().empty();
        DateTime const newest = NewestStart(records);
        // Without any others they go on, so no second copy may come back later.
        bool const othersAreKnown = DayOfGoals().LatestBefore(QzoSystemTime::Now()).has_value();
        if (othersAreKnown && (dayIsOver || newest > QzoSystemTime::Now()) && DayOfGoals().FollowClock(newest)) {
            records = ReadGoals();
            // Those had ended by themselves: the clock was only some hours ahead when today's were given.
            bool const belongHere = !dayIsOver && PastOrNever(newest) == newest && std::ranges::any_of(records, IsOver);
            if (belongHere && DayOfGoals().TakeUp(TimeTools::StringFromDate(newest))) records = ReadGoals();
        } else if (dayIsOver) {
            // Must come before Replace, which empties the expired goals.
            PutAside();
        }
    }
    Replace(std::move(records));
    Given().loaded = true;
}

// The key is the newest start as text, the same form that Load passes to TakeUp.
void PutAside() { DayOfGoals().PutAside(TimeTools::StringFromDate(NewestStart(Given().goals))); }

void Unload() {
    Given().loaded = false;
    PlayerGoalPlacement::ClearCache();
}

void Replace(std::vector<Goal> records) {
    // One owed goal, or the lack of server time, keeps all the expired ones as they are.
    bool const canMakeRoom = QzoSystemTime::HasServerTime() && std::ranges::none_of(records, &PlayerGoal::IsOwed);
    for (auto const& goal : records)
        if (!goal->IsExpired())
            Repair(*goal);
        else if (canMakeRoom)
            goal->ClearAllData();
    Given().goals = std::move(records);
}

std::vector<Goal> All() { return Given().goals; }
std::vector<Goal> AllActive() { return ListExtensions::Filter(Given().goals, &PlayerGoal::IsActive); }

std::vector<Goal> AllExpired() { return ListExtensions::Filter(Given().goals, IsOver); }

std::vector<Goal> AllActiveOfFulfillmentType(Model::Goal::FulfillmentType type) {
    return ListExtensions::Filter(AllActive(), [&](Goal const& goal) { return goal->GoalModel()->Type == type; });
}

std::vector<Goal> GetAllAssociatedWithGoal(std::string const& goalReference) {
    return ListExtensions::Filter(Given().goals,
                                  [&](Goal const& goal) { return goal->GoalReference == goalReference; });
}

std::vector<std::string> AllActiveGoalModelReferences() {
    return ListExtensions::Map(AllActive(), &PlayerGoal::GoalReference);
}
std::vector<std::string> AllGoalModelReferences() { return ListExtensions::Map(All(), &PlayerGoal::GoalReference); }

Goal Get(std::string const& reference) {
    return ListExtensions::Find(Given().goals, [&](Goal const& goal) { return goal->Reference == reference; });
}

Goal GetEmptyPlayerGoal() {
    if (auto const free = GetAllAssociatedWithGoal(""); !free.empty()) return free.front();
    // The size is tried as a key first, then the numbers from 0 upwards. With keys 0, 1 and 3 the
    // size 3 is taken, and so are 0 and 1, which leaves 2.
    auto key = NumberText(Given().goals.size());
    for (int number = 0; Get(key); ++number) key = NumberText(number);
    return Given().goals.emplace_back(std::make_shared<PlayerGoal>(key));
}

void FixBrokenStageReferences(std::string const& stageReference) {
    for (auto const& goal : Given().goals) goal->FixBrokenStageReferencesIfNecessary(stageReference);
}

}
