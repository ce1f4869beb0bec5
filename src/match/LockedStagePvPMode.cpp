/*
 * Prices and pays a match in a room from two sources. The cost and the right to play again come
 * from the room's record as stored at that moment, while coins and XP are percentages set by the
 * room.
 */
#include "match/LockedStagePvPMode.h"

#include "core/numbers/Numbers.h"
#include "lobby/rooms/PlayerLockedStageStore.h"
#include "lobby/stages/records/Stage.h"
#include "match/records/BetScale.h"

namespace Game {

LockedStagePvPMode::LockedStagePvPMode(MatchSetup matchSetup, Model::LockedStageController record,
                                       std::shared_ptr<Model::Stage const> highestStage)
    : PvPMode(std::move(matchSetup))
    , lockedStagePlayerData(std::move(record))
    , highestUnlockedStage(std::move(highestStage)) {}

Model::LockedStageController LockedStagePvPMode::CurrentRecord() const {
    auto const& store = Model::PlayerLockedStageStore::Instance();
    auto const& room = *lockedStagePlayerData.LockedStage;
    // The stored record goes first, as it may have moved on since this mode was made.
    return store.HasPlayerLockedStage(room) ? store.GetPlayerLockedStage(room) : lockedStagePlayerData;
}

int LockedStagePvPMode::BaseXpReward() const {
    // A bet's XP replaces the stage's. The product is taken in 64 bits, so it can't overflow an
    // int before the division and the clamp.
    std::int64_t const whole = SoftCurrencyBet() ? SoftCurrencyBet()->Xp : highestUnlockedStage->XpReward;
    return Clamped<int>(whole * lockedStagePlayerData.LockedStage->LockedStageRewards()->XPRewardPercentageOfHUS / 100);
}

double LockedStagePvPMode::SoftCurrencyShare() const {
    // Dividing by 100.0 keeps the fraction: 30 becomes 0.3.
    return lockedStagePlayerData.LockedStage->LockedStageRewards()->SoftCurrencyRewardPercentageOfHUS / 100.0;
}

bool LockedStagePvPMode::EligibleToPlayAgain() {
    auto record = CurrentRecord();
    record.TryTransitToNextState();
    // Written whatever the answer, so CurrentRecord and the cost follow the new state.
    Model::PlayerLockedStageStore::Instance().Write(record);
    return record.IsUnlocked();
}

}
