// How far the player has come in a set of puzzles. All of it stands in the progress of the set's event: the tiles
// bought, and how many of them he has seen uncovered. Each answer reads that anew.
#pragma once
#include "events/EventFwd.h"
#include "events/puzzles/SetLtoPayloads.h"
#include "events/puzzles/records/SetLto.h"
#include "shop/offers/PlayerOffer.h"

struct PurchaseGrant;

namespace Model {

class User;

class SetLtoProgressTracker {
public:
    explicit SetLtoProgressTracker(std::shared_ptr<SetLto const> tracked)
        : set(std::move(tracked)) {}

    // A purchase's part: the next tile, if that is what was paid for, with the reward that it completes.
    static void OnPurchase(PurchaseGrant& grant);

    std::shared_ptr<LiveDynamicEvent> ActiveEvent() const;
    bool IsComplete() const { return Progress() >= set->TotalOfferCount(); }

    // Where the next tile lies; after the last one, the last puzzle.
    int FirstIncompleteOrLastCompletePuzzleIndex() const {
        return set->FirstIncompleteOrLastCompletePuzzleIndex(Progress());
    }
    int GetProgressCompletedInPuzzle(int puzzleIndex) const {
        return set->GetOffersCompletedInPuzzle(Progress(), puzzleIndex);
    }
    // The offers behind a puzzle's tiles, in their order. They run as long as the event.
    std::vector<PlayerOffer> GetPlayerOffers(int puzzleIndex) const;

    // The same for the tiles that were shown.
    bool IsPendingAnimation() const { return Progress() > AppliedProgress(); }
    int LastSeenPuzzleIndex() const { return set->FirstIncompleteOrLastCompletePuzzleIndex(AppliedProgress()); }
    int GetProgressSeenCompletedInPuzzle(int puzzleIndex) const {
        return set->GetOffersCompletedInPuzzle(AppliedProgress(), puzzleIndex);
    }
    int Progress() const;
    int AppliedProgress() const;
    void ApplyProgress() const;

private:
    std::shared_ptr<LiveDynamicEvent> Event() const;
    void AddProgress() const;
    GrantedRewards GrantSetLTORewards(User& user, int tile) const;
    GrantedRewards GrantFullCompletionReward(User& user, int puzzleIndex) const;
    GrantedRewards GrantRowCompletionReward(User& user, int puzzleIndex, int rowIndex) const;
    GrantedRewards Grant(User& user, ItemAmountWithData const& reward, std::string const& source) const;

    std::shared_ptr<SetLto const> set;
};

}
