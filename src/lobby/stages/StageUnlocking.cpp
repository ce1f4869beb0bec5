/*
 * Keeps two notes apart: the last unlocked stage, which decides where the player stands, and the
 * carousel's, which tells what has been celebrated. A new level moves the first note at once. The
 * second moves along with it only while unlock rewards are switched off; otherwise it waits until
 * the gift is granted, because it is also the proof that a campaign stage has given its gift.
 */
#include "lobby/stages/StageUnlocking.h"

#include "core/flow/EventManager.h"
#include "core/flow/keys/LobbyKeys.h"
#include "data/local/Transaction.h"
#include "data/settings/ABTests.h"
#include "lobby/rooms/PlayerLockedStageStore.h"
#include "lobby/stages/CarouselStageViewHelper.h"
#include "lobby/stages/StageUnlockHelper.h"
#include "match/versus/PvpData.h"
#include "player/User.h"
#include "rewards/TransactionData.h"

namespace StageUnlocking {
namespace {
// A campaign stage counts as celebrated once the carousel stands at it or beyond. A stage outside
// the campaign that is no room never does.
bool WasCelebrated(Model::Stage const& stage) {
    int const index = StageStore::GetIndex(stage.Reference);
    // A room is celebrated twice, and brings its gift the first time.
    if (auto const room = index < 0 ? stage.AsLockedStage() : nullptr) {
        auto const& store = Model::PlayerLockedStageStore::Instance();
        return store.HasPlayerLockedStage(*room) && store.GetPlayerLockedStage(*room).ShowedUnlockModalAgain;
    }
    return index >= 0 && index <= StageStore::GetIndex(CarouselStageViewHelper::GetLastUnlockedStage()->Reference);
}
}

void Open(Model::Stage const& stage, int userLevel) {
    auto const previous = StageUnlockHelper::GetUserLastUnlockedStage();
    // A room has index -1 and so never gets past this line.
    if (StageStore::GetIndex(stage.Reference) <= StageStore::GetIndex(previous->Reference)) return;
    // Saved before the event is triggered, so that listeners who ask for the last unlocked stage
    // get the new one. The previous stage was read first because the win rate needs it.
    StageUnlockHelper::UpdateLastUnlockedStageToStageReference(stage.Reference);
    Model::PvpData::SetWinRateForNewUnlockedStage(stage, previous->Reference, userLevel);
    EventManager::Trigger(EventKeys::NewStageUnlocked, StageStore::Get(stage.Reference));
}

StageStore::Row NoteNewStage(int userLevel) {
    auto const highest = StageUnlockHelper::GetMaxUnlockedStageByLevel(userLevel);
    // Measured before the carousel is moved below, since moving it changes the distance.
    bool const isNew = CarouselStageViewHelper::CalculateDistanceToHus(userLevel) > 0;
    if (isNew && ABTests::IsInactive(ABTests::STAGE_UNLOCK_REWARDS))
        CarouselStageViewHelper::UpdateLastUnlockedStageToHUS(userLevel);
    // Runs even when the carousel has nothing new to show, so a saved stage that lags behind the
    // level still catches up.
    if (highest) Open(*highest, userLevel);
    return isNew ? highest : nullptr;
}

std::optional<GrantedRewards> GrantUnlockReward(Model::User& user, Model::Stage const& stage) {
    if (ABTests::IsInactive(ABTests::STAGE_UNLOCK_REWARDS) || !stage.UnlockReward || WasCelebrated(stage)) return {};
    TransactionData data("stage_unlock_reward_receive", stage.Reference,
                         EventData().SetName(stage.UnlockReward->ItemReference));
    // Spans the gift and the carousel's note, which belong together: with the gift alone stored,
    // the stage would still count as uncelebrated and give it again.
    Com::Tarv::Sqlite::Transaction transaction;
    GrantedRewards granted = user.Grant(*stage.UnlockReward, data, true);
    // A room has no place in the carousel's order; its own flag, which is not set here, holds back
    // a second gift.
    if (StageStore::GetIndex(stage.Reference) >= 0)
        CarouselStageViewHelper::UpdateLastUnlockedStageToStage(stage.Reference);
    transaction.Commit();
    return granted;
}

}
