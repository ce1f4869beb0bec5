/*
 * Holds what is known about a player's membership and upsells, with dates kept as text and turned
 * into a DateTime when asked for. The setters change the fields first and then call Write, so a
 * new setter has to do so too.
 */
#include "shop/vip/PlayerVIPTracker.h"

#include "core/time/TimeTools.h"
#include "data/local/StoredDate.h"

namespace Model {

DateTime PlayerVIPTracker::VipEndTime() const { return ReadStoredDate("PlayerVIPTracker", vipEndTimeString); }

void PlayerVIPTracker::SetCurrentVipTier(std::string tierReference, DateTime endTime) {
    currentTierRef = std::move(tierReference);
    vipEndTimeString = TimeTools::StringFromDate(endTime);
    Write();
}

void PlayerVIPTracker::SetFreeTrialUsed() {
    numTimesUpsellTriggeredWithoutUserPurchase = 0;
    freeTrialUsed = true;
    Write();
}

void PlayerVIPTracker::SetPlayerPurchasedVip() {
    numTimesUpsellTriggeredWithoutUserPurchase = 0;
    playerHasPurchasedVipInLifetime = true;
    Write();
}

DateTime PlayerVIPTracker::LastUpsellShownTime() const {
    return PastOrNever(ReadStoredDate("PlayerVIPTracker", lastUpsellShownTimeString));
}

void PlayerVIPTracker::UpdateUpsellShownTracking(DateTime shown) {
    lastUpsellShownTimeString = TimeTools::StringFromDate(shown);
    // The count grows with each upsell shown and goes back to 0 when a trial is used or a
    // membership is bought.
    ++numTimesUpsellTriggeredWithoutUserPurchase;
    Write();
}

void PlayerVIPTracker::SetVipTimeHasExpiredAndRenewModalNotShown(bool owed) {
    vipTimeHasExpiredAndRenewModalNotShown = owed;
    Write();
}

void PlayerVIPTracker::SetVipWasActiveUponLastCheck(bool active) {
    // The exchange returns the former value, so repeated checks with the same result write
    // nothing: false to true writes, true to true does not.
    if (std::exchange(vipWasActiveUponLastCheck, active) != active) Write();
}

void PlayerVIPTracker::Reset() {
    currentTierRef.clear();
    vipEndTimeString = lastUpsellShownTimeString = TimeTools::StringFromDate({});
    freeTrialUsed = playerHasPurchasedVipInLifetime = false;
    vipTimeHasExpiredAndRenewModalNotShown = vipWasActiveUponLastCheck = false;
    // One write at the end covers all the fields changed above.
    Write();
}

}
