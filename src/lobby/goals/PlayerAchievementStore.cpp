/*
 * Holds the records of achievements and flags in memory, by reference, and saves their changes.
 * Load must come first: it fills the map from the database and fits the records to the current
 * tiers and targets. A reported action then runs through RecordAction, which picks the
 * achievements that count it, ModifyProgress, which changes the number, and ClimbTiers, which
 * moves the record up. Claiming is tracked apart from progress, by the highest tier claimed, so a
 * tier can be passed long before its reward is taken.
 */
#include "lobby/goals/PlayerAchievementStore.h"

#include "core/collections/ListExtensions.h"
#include "core/flow/EventManager.h"
#include "core/flow/keys/LobbyKeys.h"
#include "core/time/QzoSystemTime.h"
#include "data/settings/SettingsStore.h"
#include "engine/frame/RunState.h"
#include "lobby/goals/PlayerAchievementHelper.h"
#include "lobby/tutorial/FTUEManager.h"
#include "services/analytics/reports/ProgressReports.h"

namespace PlayerAchievementStore {
namespace {

using Model::Achievement;
using Model::PlayerAchievement;
using PlayerAchievementHelper::EligibleFor;

// Unload clears only the flag; the records stay readable until the next Load empties the map.
struct Achieved {
    bool loaded = false;
    OrderedMap<std::string, std::shared_ptr<PlayerAchievement>> records;
};

auto& Records() { return RunState<Achieved>().records; }

std::vector<int> CurrentTargets(std::string const& reference) {
    auto const achievement = AchievementStore::Get(reference);
    return achievement ? achievement->ProgressRequiredForTier : std::vector<int>();
}

void LogNewTier(PlayerAchievement const& record) {
    if (EligibleToLogAchievement(record.Reference))
        QuizoraLogger::AchievementReceive(record.Reference, record.CurTierIndex);
}

// A miss makes a record, and its constructor writes it, so even a getter may add a row to the
// database. Callers that must not do so look into Records() themselves.
std::shared_ptr<PlayerAchievement> RecordOf(std::string const& reference) {
    if (auto const* known = Records().get_if(reference)) return *known;
    auto const record = std::make_shared<PlayerAchievement>(reference);
    Records().insert_or_assign(reference, record);
    LogNewTier(*record);
    return record;
}

// Tiers may have left the data since the record was written.
void KeepTierInRange(PlayerAchievement& record) {
    record.HighestTierIndexClaimed = std::max(record.HighestTierIndexClaimed, -1);
    // A record on tier 4 moves to 2 when only three tiers are left. The inner max keeps the upper
    // bound at 0 for an achievement without tiers, since std::clamp needs its bounds in order.
    if (auto const achievement = record.Achievement())
        record.CurTierIndex = std::clamp(record.CurTierIndex, 0, std::max(0, achievement->LastTier()));
}

// A target that has moved since takes the progress along, so that as much is left to do as before.
void Rebalance(PlayerAchievement& record) {
    // With the target moved from 10 to 15, a progress of 7 becomes 12, and 3 are still to do. From
    // 10 to 5, a progress of 3 would be -2 and becomes 0.
    auto const before = record.ProgressRequiredForTier(), now = CurrentTargets(record.Reference);
    auto const tier = static_cast<std::size_t>(record.CurTierIndex);
    if (tier >= before.size() || tier >= now.size() || before[tier] == now[tier]) return;
    // The seen progress moves too, so that the shift does not show as something new.
    record.Progress = record.ProgressLastSeen =
        Clamped<int>(std::max<std::int64_t>(0, std::int64_t{now[tier]} + record.Progress - before[tier]));
    // Without the new targets in the record, the next Load would shift the progress again.
    record.SetProgressRequiredForTier(now);
}

bool TakesParameter(Achievement const& achievement, std::string const& parameter) {
    auto const& wanted = achievement.RequiredActionParameterByTier;
    if (wanted.empty()) return true;
    auto const tier = static_cast<std::size_t>(GetCurTierIndex(achievement.Reference));
    return tier < wanted.size() && wanted[tier] == parameter;
}

int ProgressAfter(Achievement const& achievement, int before, int amount) {
    switch (achievement.ActionConsequence) {
    case Achievement::ActionConsequences::AddProgress: return Clamped<int>(std::int64_t{before} + amount);
    case Achievement::ActionConsequences::SetProgress: return amount;
    default: return before;
    }
}

// A single amount can pass several tiers. With targets 5, 10 and 20 and no reset, a progress of 12
// climbs from tier 0 to tier 2 and logs two completions. With a reset, what exceeds the target is
// dropped. The loop ends because each round raises the tier or returns on the last.
void ClimbTiers(Achievement const& achievement, PlayerAchievement& record) {
    while (record.CurTierComplete()) {
        QuizoraLogger::AchievementComplete(record.Reference, record.CurTierIndex);
        if (record.OnLastTier()) return MarkComplete(record.Reference);
        ++record.CurTierIndex;
        LogNewTier(record);
        if (achievement.ResetProgressOnReachNewTier) record.Progress = 0;
    }
}

void ModifyProgress(Achievement const& achievement, int amount, bool retroactive) {
    auto const record = RecordOf(achievement.Reference);
    if (record->Complete) return;
    int const before = std::exchange(record->Progress, ProgressAfter(achievement, record->Progress, amount));
    // Every grant of any item comes by here, and nearly always changes nothing.
    if (record->Progress == before && !record->CurTierComplete() && !retroactive) return;
    if (record->Progress > before)
        QuizoraLogger::AchievementProgress(record->Reference, record->CurTierIndex, record->Progress - before, before);
    ClimbTiers(achievement, *record);
    // MarkComplete may have saved this same record already; the Write below is still needed for
    // the retroactive mark.
    record->RetroactiveProgressGranted |= retroactive;
    record->Write();
    EventManager::Trigger(EventKeys::AchievementUpdate);
}

}

void Load(bool force) {
    if (Loaded() && !force) return;
    RunState<Achieved>().loaded = true;
    SettingsStore::Load();
    AchievementStore::Load();
    FTUEStore::Load();
    Records().clear();
    for (auto const& record : PlayerData::ReadAllFromDB<PlayerAchievement>()) {
        // A record that neither store knows is left out of the map, not deleted from the database.
        if (!AchievementStore::Contains(record->Reference) && !FTUEStore::Contains(record->Reference)) continue;
        Records().insert_or_assign(record->Reference, record);
        // The tier comes first, since Rebalance looks up the target of that tier.
        KeepTierInRange(*record);
        Rebalance(*record);
    }
    FTUEManager::Initialize();
}

void Unload() { RunState<Achieved>().loaded = false; }
bool Loaded() { return RunState<Achieved>().loaded; }

void RecordAction(Achievement::Action action, int amount, std::string const& parameter,
                  std::string const& whitelistedAchievementRef, bool retroactive) {
    auto const counting = AchievementStore::All([&](Achievement const& each) {
        return each.Enabled && each.ActionRequired == action &&
               (whitelistedAchievementRef.empty() || whitelistedAchievementRef == each.Reference);
    });
    for (auto const& achievement : counting)
        if (TakesParameter(*achievement, parameter)) ModifyProgress(*achievement, amount, retroactive);
}

void MarkComplete(std::string const& reference) {
    if (!EligibleFor(reference) || IsComplete(reference)) return;
    auto const record = RecordOf(reference);
    record->Complete = true;
    record->DateCompleted = QzoSystemTime::Now();
    if (auto const achievement = record->Achievement(); achievement && achievement->LastTier() >= 0) {
        // The tier must be set before the progress, which is read from the target of the current
        // tier.
        record->CurTierIndex = achievement->LastTier();
        record->Progress = record->ProgressRequiredForCurTier();
    }
    record->Write();
    EventManager::Trigger(EventKeys::AchievementUpdate);
}

void Remove(std::string const& reference) {
    if (!Records().contains(reference)) return;
    RecordOf(reference)->Delete();
    Records().erase(reference);
    FTUEManager::Initialize();
}

bool IsComplete(std::string const& reference) {
    auto const* record = Records().get_if(reference);
    return record && (*record)->Complete;
}

bool IsClaimable(std::string const& reference) {
    // The map is asked first, because the lookup of the tier would make a record.
    return Records().contains(reference) && GetLowestClaimableRewardTierIndex(reference);
}

bool IsCompleteAndClaimed(std::string const& reference) { return IsComplete(reference) && !IsClaimable(reference); }
bool NeitherCompleteNorClaimable(std::string const& reference) {
    return !IsComplete(reference) && !IsClaimable(reference);
}

std::optional<int> GetLowestClaimableRewardTierIndex(std::string const& reference) {
    auto const record = RecordOf(reference);
    // On tier 2, not yet complete, the highest reached is 1. With -1 claimed the answer is 0, and
    // after that claim 1; then nothing is left until tier 2 is complete.
    int const highestReached = record->CurTierComplete() ? record->CurTierIndex : record->CurTierIndex - 1;
    if (record->HighestTierIndexClaimed >= highestReached) return std::nullopt;
    return record->HighestTierIndexClaimed + 1;
}

// Expects the tier from GetLowestClaimableRewardTierIndex: a lower one would make claimed tiers
// claimable again, a higher one would skip rewards.
void MarkTierRewardClaimed(std::string const& reference, int tier) {
    auto const record = RecordOf(reference);
    record->HighestTierIndexClaimed = tier;
    record->Write();
    EventManager::Trigger(EventKeys::AchievementUpdate);
}

int NumberOfAchievementsWithClaimableRewards() {
    return ListExtensions::CountWhere(AchievementStore::All(), [](auto const& achievement) {
        return achievement->Enabled && GetLowestClaimableRewardTierIndex(achievement->Reference);
    });
}

int GetProgress(std::string const& reference) { return RecordOf(reference)->Progress; }
int GetLastSeenProgress(std::string const& reference) { return RecordOf(reference)->ProgressLastSeen; }
int GetCurTierIndex(std::string const& reference) { return RecordOf(reference)->CurTierIndex; }
int GetHighestTierIndexClaimed(std::string const& reference) { return RecordOf(reference)->HighestTierIndexClaimed; }
DateTime GetDateCompleted(std::string const& reference) { return RecordOf(reference)->DateCompleted; }
bool HasRetroactiveProgressBeenGranted(std::string const& reference) {
    return RecordOf(reference)->RetroactiveProgressGranted;
}
bool HasUnseenProgress(std::string const& reference) {
    return GetLastSeenProgress(reference) != GetProgress(reference);
}

void RecordProgressSeen(std::string const& reference) {
    if (!HasUnseenProgress(reference)) return;
    auto const record = RecordOf(reference);
    record->ProgressLastSeen = record->Progress;
    record->Write();
}

bool EligibleToLogAchievement(std::string const& reference) { return AchievementStore::Contains(reference); }

// Notes today's targets and leaves the progress as it is, so that Rebalance has something to
// compare with when they change.
void MigratePlayerAchievementsToHaveProgressRequiredForTier() {
    for (auto const& [reference, record] : Records()) record->SetProgressRequiredForTier(CurrentTargets(reference));
}

}
