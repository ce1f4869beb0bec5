/*
 * Keeps the reference of the last stage shown as unlocked in UserDataStore and compares it with
 * the stage that the player's level allows. The gap between the two decides whether the unlock
 * animation plays. Reading the note may also write it, because GetLastUnlockedStage replaces a
 * reference that StageStore does not know.
 */
#include "lobby/stages/CarouselStageViewHelper.h"

#include "app/Quizora.h"
#include "data/local/UserDataStore.h"
#include "data/settings/ABTests.h"
#include "lobby/stages/StageUnlockHelper.h"
#include "player/User.h"
#include "rewards/ItemNames.h"

namespace CarouselStageViewHelper {
namespace {

std::string Noted() {
    return UserDataStore::GetString(CAROUSEL_LAST_STAGE_UNLOCKED, DEFAULT_CAROUSEL_LAST_UNLOCKED_STAGE);
}

}

Stage GetLastUnlockedStage() {
    if (auto const stage = StageStore::Get(Noted())) return stage;
    // Without a user, level 1 is assumed.
    UpdateLastUnlockedStageToHUS(Quizora::User ? Quizora::User->Level : 1);
    return StageStore::Get(Noted());
}

void UpdateLastUnlockedStageToHUS(int userLevel) {
    if (auto const highest = StageUnlockHelper::GetMaxUnlockedStageByLevel(userLevel))
        UpdateLastUnlockedStageToStage(highest->Reference);
}

void UpdateLastUnlockedStageToStage(std::string const& stageReference) {
    UserDataStore::Set(CAROUSEL_LAST_STAGE_UNLOCKED, stageReference);
}

// If the level allows the stage at index 5 and the noted one is at index 3, the distance is 2. At
// 0 nothing is left to reveal.
int CalculateDistanceToHus(int userLevel) {
    return StageUnlockHelper::GetMaxUnlockedStageIndexByLevel(userLevel) -
           StageStore::GetIndex(GetLastUnlockedStage()->Reference);
}

bool ShouldPerformStageUnlockAnim(int userLevel) {
    return ABTests::IsActive(ABTests::STAGE_UNLOCK_REWARDS) && CalculateDistanceToHus(userLevel) > 0;
}

std::function<std::string(std::int64_t)> FormatStageUnlockRewardAmountText(std::string const& itemReference) {
    // The type is looked up once, when the formatter is made, and not for each amount.
    return [type = ItemStore::TypeOf(itemReference)](std::int64_t amount) {
        return TextFormatter::ItemAmount(type, amount);
    };
}

void MigrateLastUnlockedStageToNewPlayerData() {
    if (auto const stage = StageUnlockHelper::GetUserLastUnlockedStage())
        UpdateLastUnlockedStageToStage(stage->Reference);
}

}
