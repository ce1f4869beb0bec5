/*
 * Helps a new player on entering the lobby, in two independent steps. One tops up his coins while
 * he has played few matches; the other looks at boxes and events and fires the tutorial triggers
 * that fit.
 */
#include "lobby/LobbyTutorials.h"

#include "data/settings/ABTests.h"
#include "events/EventService.h"
#include "events/collection/LiveCollectionEvent.h"
#include "events/giftboxes/GiftBoxCellStore.h"
#include "events/giftboxes/free/MoneyPot.h"
#include "lobby/stages/records/Stage.h"
#include "lobby/tutorial/FTUEManager.h"
#include "match/BetScaleUnlockPolicy.h"
#include "match/PvPMode.h"
#include "player/PlayerStats.h"
#include "player/User.h"
#include "rewards/TransactionData.h"

namespace LobbyTutorials {
namespace {
// A cell that is already active makes this false, even if another box waits.
bool ABoxWaitsToBeStarted() {
    auto const waits = [](auto const& cell) { return cell->HasBox() && !cell->HasStarted; };
    return std::ranges::any_of(GiftBoxCellStore::All(), waits) && !GiftBoxCellStore::HasActiveCell();
}
}

bool GrantEnoughSoftCurrencyToNotGetStuckInFTUE(Model::User& user, int gamesPlayed) {
    if (gamesPlayed > 2) return false;
    auto const bet = ABTests::IsActive(ABTests::BET_SCALING) ? BetScaleUnlockPolicy::GetMinUnlockedBet() : nullptr;
    auto const stage = StageStore::GetFirstCampaignStage();
    auto const price = Game::PvPMode::GetCost(stage->BaseCost, *stage, bet.get()).CostWithoutDiscountDaysReduction;
    // What he would have left after paying this price for each match so far. With an initial value
    // of 1000, a price of 300 and 2 matches played, the floor is 400, so a player with 150 coins
    // is given 250. One who has the floor or more gets nothing.
    std::int64_t const floor = ItemStore::Get(ItemStore::SOFT_CURRENCY)->InitialValue -
                               std::int64_t{gamesPlayed} * price.Amount(ItemStore::SOFT_CURRENCY);
    std::int64_t const missing = floor - user.ItemCount(ItemStore::SOFT_CURRENCY);
    if (missing <= 0) return false;
    TransactionData data("ftue_min_currency", "lobby");
    user.UnsafeGrant(ItemStore::SOFT_CURRENCY, &data, missing, true);
    return true;
}

void TriggerOnEnter(Model::User const& user, bool showsFreeBox) {
    using enum Model::FTUE::Trigger;
    FTUEManager::Trigger(EnterLobby, user);
    if (showsFreeBox && Model::MoneyPot::IsReady())
        FTUEManager::Trigger(BankReady, user, PlayerStats::GetUserInstance()->GameCount);
    if (ABoxWaitsToBeStarted()) FTUEManager::Trigger(LobbyWithGiftBox, user);

    auto const events = EventService::GetAllActiveCampaignCollectionEvents();
    if (events.empty()) return;
    FTUEManager::Trigger(CollectionEventActive, user);
    // Looks only at the first active event; points waiting in a later one don't fire this trigger.
    if (events.front()->Progress()->UnAppliedProgress() > 0) FTUEManager::Trigger(LobbyWithCollectionPoints, user);
}

}
