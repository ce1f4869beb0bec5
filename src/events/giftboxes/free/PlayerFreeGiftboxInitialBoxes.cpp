/*
 * Leads a new player through the rows of GiftBoxInitialFreeStore by a stored index, once
 * eligibility has been decided.
 */
#include "events/giftboxes/free/PlayerFreeGiftboxInitialBoxes.h"

#include "core/collections/ListExtensions.h"
#include "data/settings/ABTests.h"
#include "player/User.h"

namespace Model {

void PlayerFreeGiftboxInitialBoxes::Load(bool force) {
    SinglePlayerRecord::Load(force);
    Instance()->SetEligibility(User::FirstTimePlaying() && ABTests::IsActive(ABTests::FREE_BOX_INTERVAL));
}

void PlayerFreeGiftboxInitialBoxes::SetEligibility(bool eligible) {
    // Only the first call decides, so Load can ask each time. Reset clears the flag, and the next
    // Load decides anew.
    if (initializedEligibility) return;
    initializedEligibility = true;
    eligibleForInitialGiftBoxes = eligible;
    Write();
}

bool PlayerFreeGiftboxInitialBoxes::EligibleForInitialFreeGiftBox() const {
    return eligibleForInitialGiftBoxes && currentInitialBoxIndex >= 0 && !AllInitialGiftBoxesGiven() &&
           ABTests::IsActive(ABTests::FREE_BOX_INTERVAL);
}

void PlayerFreeGiftboxInitialBoxes::IncrementIndex() {
    ++currentInitialBoxIndex;
    // With 3 rows, the step from 2 to 3 ends eligibility for good; rows added later do not reopen
    // it.
    if (AllInitialGiftBoxesGiven()) eligibleForInitialGiftBoxes = false;
    Write();
}

void PlayerFreeGiftboxInitialBoxes::Reset() {
    *this = {};
    Write();
}

GiftBoxInitialFreeStore::Row PlayerFreeGiftboxInitialBoxes::Current() const {
    return ListExtensions::ElementAt(GiftBoxInitialFreeStore::All(), currentInitialBoxIndex);
}

}
