#include "lobby/goals/PlayerAchievementStore.h"

#include "core/collections/OrderedMap.h"
#include "core/flow/EventManager.h"
#include "core/flow/keys/LobbyKeys.h"
#include "core/time/QzoSystemTime.h"
#include "lobby/goals/records/Achievement.h"
#include "lobby/tutorial/records/FTUE.h"

using Model::PlayerAchievement;

namespace {

OrderedMap<std::string, std::shared_ptr<PlayerAchievement>> records;
bool loaded = false;

bool EligibleFor(std::string const& reference) {
    auto const achievement = AchievementStore::Get(reference);
    return !achievement || achievement->Enabled;
}

std::vector<int> CurrentTargets(std::string const& reference) {
    auto const achievement = AchievementStore::Get(reference);
    return achievement ? achievement->ProgressRequiredForTier : std::vector<int>();
}

PlayerAchievement& RecordOf(std::string const& reference) {
    auto& record = records[reference];
    if (!record) record = std::make_shared<PlayerAchievement>(reference);
    return *record;
}

// A target that has moved since takes the progress along, so that as much is left to do as before.
void Rebalance(PlayerAchievement& record) {
    auto const before = record.ProgressRequiredForTier(), now = CurrentTargets(record.Reference);
    auto const tier = static_cast<std::size_t>(record.CurTierIndex);
    if (tier >= before.size() || tier >= now.size() || before[tier] == now[tier]) return;
    record.Progress = record.ProgressLastSeen =
        Clamped<int>(std::max<std::int64_t>(0, std::int64_t{now[tier]} + record.Progress - before[tier]));
    record.SetProgressRequiredForTier(now);
}

}

void PlayerAchievementStore::Load(bool force) {
    if (loaded && !force) return;
    loaded = true;
    AchievementStore::Load();
    FTUEStore::Load();
    records.clear();
    for (auto const& record : PlayerData::ReadAllFromDB<PlayerAchievement>())
        if (AchievementStore::Contains(record->Reference) || FTUEStore::Contains(record->Reference))
            records.insert_or_assign(record->Reference, record);
    for (auto const& [reference, record] : records) Rebalance(*record);
}

void PlayerAchievementStore::Unload() { loaded = false; }

bool PlayerAchievementStore::IsComplete(std::string const& reference) {
    auto const* record = records.get_if(reference);
    return record && (*record)->Complete;
}

void PlayerAchievementStore::MarkComplete(std::string const& reference) {
    if (!EligibleFor(reference) || IsComplete(reference)) return;
    auto& record = RecordOf(reference);
    record.Complete = true;
    record.DateCompleted = QzoSystemTime::Now();
    if (auto const targets = CurrentTargets(reference); !targets.empty()) {
        record.CurTierIndex = static_cast<int>(targets.size()) - 1;
        record.Progress = targets.back();
    }
    record.Write();
    EventManager::Trigger(EventKeys::AchievementUpdate);
}

void PlayerAchievementStore::MigratePlayerAchievementsToHaveProgressRequiredForTier() {
    for (auto const& [reference, record] : records) record->SetProgressRequiredForTier(CurrentTargets(reference));
}
