/*
 * Decides which bets are open by comparing each bet's StageUnlockIndex with a stage index, either
 * that of the player's last unlocked stage or that of a given stage. The picks by rank share one
 * list sorted by BetIndex, so its front is the top bet and its back the lowest.
 */
#include "match/BetScaleUnlockPolicy.h"

#include "core/collections/ListExtensions.h"
#include "lobby/stages/StageUnlockHelper.h"

namespace BetScaleUnlockPolicy {
namespace {

// By index, the highest first; equal ones as in the table.
std::vector<Bet> OpenAt(int stageIndex) {
    auto const bets =
        BetScaleStore::All([&](Model::BetScale const& bet) { return bet.StageUnlockIndex <= stageIndex; });
    return ListExtensions::Sorted(bets, GenericComparer::Descending([](Bet const& bet) { return bet->BetIndex; }));
}

std::vector<Bet> Open() { return OpenAt(StageUnlockHelper::GetUserLastUnlockedStageIndex()); }

}

bool IsBetUnlocked(Model::BetScale const& bet) {
    return StageUnlockHelper::GetUserLastUnlockedStageIndex() >= bet.StageUnlockIndex;
}

std::vector<Bet> GetAllUnlockedBets() { return BetScaleStore::All(IsBetUnlocked); }

// No list is that long, so the clamp below lands on the last entry.
Bet GetMinUnlockedBet() { return GetMaxUnlockedBetMinusX(std::numeric_limits<int>::max()); }

Bet GetMaxUnlockedBet() { return GetMaxUnlockedBetMinusX(0); }

Bet GetMiddleUnlockedBetRoundedUp() {
    auto const lowest = GetMinUnlockedBet(), highest = GetMaxUnlockedBet();
    if (!lowest) return nullptr;
    // Adding 1 rounds up: indexes 2 and 5 give 8 / 2 = 4.
    int const middle = (lowest->BetIndex + highest->BetIndex + 1) / 2;
    return BetScaleStore::Find([&](Model::BetScale const& bet) { return bet.BetIndex == middle; });
}

Bet GetMaxUnlockedBetMinusX(int betsToGoBack) {
    auto const bets = Open();
    if (bets.empty()) return nullptr;
    // A negative step counts as 0, and one past the end stops at the lowest: with 3 open bets, 5
    // gives position 2. An empty list must have been turned away before, or size() - 1 would wrap
    // around.
    return bets[std::min(static_cast<std::size_t>(std::max(betsToGoBack, 0)), bets.size() - 1)];
}

Bet GetMaxUnlockedBetWhenOnStage(Model::Stage const& stage) {
    return ListExtensions::First(OpenAt(StageStore::GetIndex(stage.Reference)));
}

std::vector<Bet> GetAllBetsUnlockedByReachingStage(Model::Stage const& stage) {
    int const index = StageStore::GetIndex(stage.Reference);
    // Equality leaves out the bets that earlier stages opened.
    return BetScaleStore::All([&](Model::BetScale const& bet) { return bet.StageUnlockIndex == index; });
}

}
