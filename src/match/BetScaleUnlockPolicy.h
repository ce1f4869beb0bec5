// Which bets a player may place: they open with the stages of the campaign.
#pragma once
#include "match/records/BetScale.h"

namespace Model {
struct Stage;
}

namespace BetScaleUnlockPolicy {

using Bet = BetScaleStore::Row;

bool IsBetUnlocked(Model::BetScale const& bet);
std::vector<Bet> GetAllUnlockedBets();

// None while no bet is open.
Bet GetMinUnlockedBet();
Bet GetMaxUnlockedBet();
Bet GetMiddleUnlockedBetRoundedUp();
// The lowest one when there aren't so many.
Bet GetMaxUnlockedBetMinusX(int betsToGoBack);

Bet GetMaxUnlockedBetWhenOnStage(Model::Stage const& stage);
std::vector<Bet> GetAllBetsUnlockedByReachingStage(Model::Stage const& stage);

}
