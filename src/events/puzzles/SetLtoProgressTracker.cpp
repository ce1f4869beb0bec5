/*
 * Connects a puzzle set with the live event whose progress counts its bought tiles. A purchase is
 * compared with the next tile in order; if it matches, the count goes up by one, the reward for a
 * finished row or puzzle is granted, and the news is queued for after the commit. The same count
 * decides which puzzle is current, while AppliedProgress is moved up separately by ApplyProgress.
 * GetPlayerOffers supplies the offers of a puzzle's tiles while an event is active.
 */
#include "events/puzzles/SetLtoProgressTracker.h"

#include "app/Quizora.h"
#include "core/collections/ListExtensions.h"
#include "core/flow/EventManager.h"
#include "core/numbers/Numbers.h"
#include "events/EventService.h"
#include "lobby/cosmetics/CosmeticItemSources.h"
#include "player/User.h"
#include "shop/offers/OfferManager.h"
#include "shop/offers/PlayerOfferStore.h"
#include "shop/purchases/PurchaseGrants.h"
#include "shop/records/Offer.h"
#include "shop/records/Purchase.h"

namespace Model {

static bool Sells(OfferGroup const& tile, Purchase const& purchase) {
    return std::ranges::any_of(tile.Offers(),
                               [&](auto const& offer) { return offer->HasPurchaseReference(purchase.Reference); });
}

// The payment may arrive when its event is over. So a set that the player has begun counts, too.
void SetLtoProgressTracker::OnPurchase(PurchaseGrant& grant) {
    auto const active = SetLtoStore::GetActive();
    // With an active set only that one is tried; otherwise each set is, in the store's order.
    for (auto const& set : active ? std::vector{active} : SetLtoStore::All()) {
        SetLtoProgressTracker const tracker(set);
        if (!tracker.Event() || tracker.IsComplete()) continue;
        int const puzzle = tracker.FirstIncompleteOrLastCompletePuzzleIndex();
        auto const tiles = set->Puzzles().at(static_cast<std::size_t>(puzzle))->OfferGroups();
        // The number of tiles bought in the puzzle is also the index of the next one. With puzzles
        // of 9 and 6 tiles and a progress of 11, that is tile 2 of puzzle 1. A set that is
        // complete has no next tile and was passed over above.
        auto const& next = tiles.at(static_cast<std::size_t>(tracker.GetProgressCompletedInPuzzle(puzzle)));
        if (!next || !Sells(*next, grant.Purchase)) continue;

        // Has to be read before AddProgress: at progress 11 the tile bought is number 11, and the
        // count then becomes 12.
        int const tile = tracker.Progress();
        tracker.AddProgress();
        auto const reward = tracker.GrantSetLTORewards(*Quizora::User, tile);
        // Waits for the commit, since listeners are told that the player already has the tile and
        // its reward.
        grant.AfterCommit.push_back(EventManager::Action(EventKeys::SetLtoTileBought, {tile, reward}));
        // One purchase pays for one tile in one set, even if several sets sell it.
        return;
    }
}

std::shared_ptr<LiveDynamicEvent> SetLtoProgressTracker::ActiveEvent() const {
    // Where several events are active, the first in the set's own order is used.
    for (auto const& reference : set->EventsReference)
        if (auto const event = EventService::GetDynamicEvent(reference); event && event->IsActive()) return event;
    return nullptr;
}

// The one that runs, or else the last that the player took part in.
std::shared_ptr<LiveDynamicEvent> SetLtoProgressTracker::Event() const {
    if (auto const active = ActiveEvent()) return active;
    auto former = ListExtensions::Map(set->EventsReference, EventService::GetDynamicEvent);
    // Events without a record are ones the player took no part in. They have to go before the
    // latest end is looked for, or an event never played could win.
    std::erase_if(former, [](auto const& event) { return !event || !event->HasProgress(); });
    return ListExtensions::MaxItem(former, [](auto const& event) { return event->EndTime(); });
}

// Asking costs no event one of the few records.
int SetLtoProgressTracker::Progress() const {
    auto const event = Event();
    return event && event->HasProgress() ? event->Progress()->Progress : 0;
}

int SetLtoProgressTracker::AppliedProgress() const {
    auto const event = Event();
    return event && event->HasProgress() ? event->Progress()->AppliedProgress : 0;
}

// Needs an event; OnPurchase has made sure of one before it calls this.
void SetLtoProgressTracker::AddProgress() const { Event()->Progress()->AddProgress(1); }

void SetLtoProgressTracker::ApplyProgress() const {
    if (IsPendingAnimation()) Event()->Progress()->ApplyProgress();
}

std::vector<PlayerOffer> SetLtoProgressTracker::GetPlayerOffers(int puzzleIndex) const {
    auto const event = ActiveEvent();
    if (!event) return {};
    // Gives a default PlayerOffer for a tile without a group or without an eligible offer, so the
    // result still has one entry for each tile, in order.
    auto const offerOf = [&](std::shared_ptr<OfferGroup const> const& tile) -> PlayerOffer {
        if (!tile) return {};
        auto const running = PlayerOfferStore::Get(tile->Reference);
        // An offer from a time when the clock was wrong could outlive the event.
        if (running && running->Active() && running->ExpiresAt <= event->EndTime()) return *running;
        // Reached when no running offer fits. The new one gets the event's end, so it passes the
        // check above the next time.
        auto const best = tile->GetHighestPriorityEligibleOffer();
        return best ? OfferManager::ProvideSetLtoOffer(*best, event->EndTime()) : PlayerOffer();
    };
    return ListExtensions::Map(set->Puzzles().at(static_cast<std::size_t>(puzzleIndex))->OfferGroups(), offerOf);
}

// By the tile's own number, so that what is shown late or never is paid all the same, and once.
GrantedRewards SetLtoProgressTracker::GrantSetLTORewards(User& user, int tile) const {
    // A tile's number equals the count of tiles before it, so it can be used as a progress: with
    // puzzles of 9 and 6 tiles, tile 8 lies in puzzle 0 and tile 9 in puzzle 1.
    int const index = set->FirstIncompleteOrLastCompletePuzzleIndex(tile);
    auto const puzzle = set->Puzzles().at(static_cast<std::size_t>(index));
    // A puzzle with a reward for the whole picture pays nothing for its rows. The tile itself is
    // counted in by tile + 1: tile 8 completes a puzzle of 9.
    if (puzzle->HasFullCompletionReward())
        return set->IsPuzzleComplete(tile + 1, index) ? GrantFullCompletionReward(user, index) : GrantedRewards();

    // The place within the puzzle: tile 11 less the 9 before puzzle 1 is place 2.
    int const place = tile - set->GetMinProgressRequired(index);
    int const row = puzzle->RoxIndexOfTile(place);
    bool const pays = puzzle->RowsOfOffers().at(static_cast<std::size_t>(row))->HasRowCompletionReward();
    // Uses place + 1 for the same reason: place 2 makes 3 tiles, enough for the first row of a
    // puzzle that is 3 wide.
    return pays && puzzle->IsRowComplete(place + 1, row) ? GrantRowCompletionReward(user, index, row)
                                                         : GrantedRewards();
}

// The reward is dereferenced unchecked, so the caller has to ask HasFullCompletionReward first.
GrantedRewards SetLtoProgressTracker::GrantFullCompletionReward(User& user, int puzzleIndex) const {
    auto const puzzle = set->Puzzles().at(static_cast<std::size_t>(puzzleIndex));
    return Grant(user, *puzzle->FullCompletionReward, "set_lto_puzzle_" + NumberText(puzzleIndex));
}

// Needs a row that has a reward. The source names puzzle and row, so row 0 of puzzle 1 gives
// "set_lto_puzzle_1_0".
GrantedRewards SetLtoProgressTracker::GrantRowCompletionReward(User& user, int puzzleIndex, int rowIndex) const {
    auto const rows = set->Puzzles().at(static_cast<std::size_t>(puzzleIndex))->RowsOfOffers();
    return Grant(user, *rows.at(static_cast<std::size_t>(rowIndex))->RowCompletionReward,
                 "set_lto_puzzle_" + NumberText(puzzleIndex) + "_" + NumberText(rowIndex));
}

GrantedRewards SetLtoProgressTracker::Grant(User& user, ItemAmountWithData const& reward,
                                            std::string const& source) const {
    TransactionData reason("set_lto_reward_receive", source);
    auto granted = user.Grant(reward, reason, true);
    // Uses the items actually granted, so it follows the grant, and names the event as their
    // source. Event has to find one here, too.
    CosmeticItemSources::RememberSource(granted.GrantedItems, Event()->Reference());
    return granted;
}

}
