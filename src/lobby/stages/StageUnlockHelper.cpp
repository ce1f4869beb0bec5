/*
 * Finds the player's place in the campaign in two ways: from a level, by walking the campaign
 * stages, and from the saved reference of the last unlocked stage. The level is the fallback when
 * the saved reference leads to no stage, and the result is then saved, so a mere question can
 * write to the user's data. The walks by level stop at the first stage that is still closed, so
 * they need the campaign rows in ascending order of unlock level.
 */
#include "lobby/stages/StageUnlockHelper.h"

#include "app/Quizora.h"
#include "core/collections/ListExtensions.h"
#include "core/numbers/MathTools.h"
#include "data/local/UserDataStore.h"
#include "data/settings/ABTests.h"
#include "lobby/stages/CarouselStageViewHelper.h"
#include "match/BetScaleUnlockPolicy.h"
#include "player/User.h"

namespace StageUnlockHelper {
namespace {

// Level 1 stands in while there is no user.
int UserLevel() { return Quizora::User ? Quizora::User->Level : 1; }

}

// With stages opening at 1, 5 and 10, level 7 gives the one of 5, and level 0 gives none.
Stage GetMaxUnlockedStageByLevel(int level) {
    Stage highest;
    for (auto const& stage : StageStore::CampaignStages()) {
        if (stage->UnlockLevel > level) break;
        highest = stage;
    }
    return highest;
}

int GetMaxUnlockedStageIndexByLevel(int level) {
    auto const stage = GetMaxUnlockedStageByLevel(level);
    return stage ? StageStore::GetIndex(stage->Reference) : -1;
}

Stage GetNextUnlockedStageByLevel(int level) {
    for (auto const& stage : StageStore::CampaignStages())
        if (stage->UnlockLevel > level) return stage;
    return nullptr;
}

std::string DefaultLastUnlockedStage() {
    auto const first = StageStore::GetFirstCampaignStage();
    return first ? first->Reference : "";
}

Stage GetUserLastUnlockedStage() {
    if (auto const stage = StageStore::Get(UserDataStore::GetString(LAST_UNLOCKED_STAGE, DefaultLastUnlockedStage())))
        return stage;
    auto const highest = GetMaxUnlockedStageByLevel(UserLevel());
    if (!highest) return StageStore::GetFirstCampaignStage();
    // Saved so that the next call finds a valid stage at once. The first campaign stage, returned
    // above when the level opens nothing, is not saved.
    UpdateLastUnlockedStageToStageReference(highest->Reference);
    return highest;
}

int GetUserLastUnlockedStageIndex() {
    auto const stage = GetUserLastUnlockedStage();
    return stage ? StageStore::GetIndex(stage->Reference) : -1;
}

// Compares unlock levels and not positions, so an active event stage is included only if its own
// unlock level is low enough. Without a last unlocked stage the list is empty.
std::vector<Stage> GetUserUnlockedActiveStages() {
    auto const last = GetUserLastUnlockedStage();
    return ListExtensions::Filter(StageStore::GetActiveStages(),
                                  [&](auto const& stage) { return last && stage->UnlockLevel <= last->UnlockLevel; });
}

void UpdateLastUnlockedStageToStageReference(std::string const& stageReference) {
    UserDataStore::Set(LAST_UNLOCKED_STAGE, stageReference);
}

void MigrateLastUnlockedStage() {
    auto const shown = CarouselStageViewHelper::GetLastUnlockedStage();
    auto const highest = GetMaxUnlockedStageByLevel(UserLevel());
    if (!shown || !highest) return;
    // On equal unlock levels the carousel's stage is kept.
    auto const& further = highest->UnlockLevel > shown->UnlockLevel ? highest : shown;
    UpdateLastUnlockedStageToStageReference(further->Reference);
}

Stage GetUserHighestUnlockedStageMinusX(int x) {
    auto stage = GetUserLastUnlockedStage();
    // Each step looks strictly below the current unlock level, so stages that share one count as a
    // single step. From 10, with others at 5 and 1, two steps lead to 1 and a third to none.
    for (; stage && x > 0; --x) stage = GetMaxUnlockedStageByLevel(stage->UnlockLevel - 1);
    return stage;
}

int NumberOfPlaysUntilNextStageUnlocked(std::int64_t totalXp) {
    int const level = LevelStore::GetLevel(totalXp);
    auto const highest = GetMaxUnlockedStageByLevel(level);
    auto const next = GetNextUnlockedStageByLevel(level);
    if (!next || !highest) return std::numeric_limits<int>::max();
    auto const bet = ABTests::IsActive(ABTests::BET_SCALING) ? BetScaleUnlockPolicy::GetMaxUnlockedBet() : nullptr;
    // The bet's XP goes before the stage's. At least 1 is assumed, so that a row without XP cannot
    // cause a division by zero; 250 XP missing at 100 a match make 2.5 before rounding.
    int const xpPerPlay = std::max(1, bet ? bet->Xp : highest->XpReward);
    auto const needed = static_cast<float>(LevelStore::XpRequired(next->UnlockLevel) - totalXp);
    return MathTools::CorrectFloatingPointImprecisionCeil(needed / static_cast<float>(xpPerPlay), 0.001f);
}

}
