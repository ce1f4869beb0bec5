// Whether an ad interrupts a match when the player reaches the bronze or the silver box on the ladder.
#pragma once
#include "services/ads/records/AdLoggingDetails.h"

namespace MoneyLadderInterstitialAdsController {

bool AdsEnabled();
bool BronzeGiftboxMilestoneActive();
bool SilverGiftboxMilestoneActive();

// An ad that is not ready is skipped.
void ShowAd(bool bronzeGiftboxMilestoneReached, bool silverGiftboxMilestoneReached);
AdLoggingDetails CreateAdLoggingDetails(bool bronzeGiftboxMilestoneReached, bool silverGiftboxMilestoneReached);

}
