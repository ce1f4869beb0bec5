#include "lobby/goals/PlayerMetaGoal.h"

#include "core/collections/ListExtensions.h"
#include "data/settings/SettingsStore.h"

using Model::PlayerMetaGoal;
using Model::PlayerMetaGoalPool;

namespace {

std::vector<std::shared_ptr<PlayerMetaGoal>> metaGoals;
bool metaGoalsLoaded = false;
std::shared_ptr<PlayerMetaGoalPool> activePool;

}

void PlayerMetaGoalStore::Load(bool force) {
    if (metaGoalsLoaded && !force) return;
    metaGoalsLoaded = true;
    MetaGoalStore::Load();
    metaGoals = PlayerData::ReadAllFromDB<PlayerMetaGoal>();
}

void PlayerMetaGoalStore::Unload() {
    metaGoalsLoaded = false;
    metaGoals.clear();
}

void PlayerMetaGoalHelper::Initialize() {
    auto const pool = SettingsStore::GetString(Model::Settings::META_GOAL_POOL).value_or("");
    activePool = PlayerData::Read(pool, std::make_shared<PlayerMetaGoalPool>(pool));
}

std::shared_ptr<PlayerMetaGoalPool> PlayerMetaGoalHelper::ActiveMetaGoalPool() { return activePool; }

std::shared_ptr<PlayerMetaGoal> PlayerMetaGoalHelper::GetActiveMetaGoal() {
    return ListExtensions::Find(metaGoals, [](auto const& each) {
        auto const row = each->MetaGoal();
        return each->IsActive && row && row->GoalPoolReference == activePool->Reference;
    });
}
