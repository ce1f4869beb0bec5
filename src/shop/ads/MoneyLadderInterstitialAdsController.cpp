/*
 * Tells whether interstitials may interrupt a game on the money ladder, and starts one that
 * carries the milestone's name as its location. The milestone switches depend on AdsEnabled, but
 * ShowAd checks none of them, so callers should ask first.
 */
#include "shop/ads/MoneyLadderInterstitialAdsController.h"

#include "app/Quizora.h"
#include "data/settings/ABTests.h"
#include "data/settings/SettingsStore.h"
#include "shop/ads/QzoAdsService.h"

namespace MoneyLadderInterstitialAdsController {

bool AdsEnabled() {
    // Asks for eligibility, not CanShow, so the answer can be true before an ad has loaded.
    return ABTests::IsActive(ABTests::INTERSTITIAL_MLADDER) &&
           SettingsStore::GetBool(Model::Settings::INTERSTITIAL_MLADDER_LADDER_INTERSTITIAL_ENABLE) &&
           QzoAdsService::Instance().InterstitialAd().IsEligible();
}

bool BronzeGiftboxMilestoneActive() {
    return AdsEnabled() && SettingsStore::GetBool(Model::Settings::INTERSTITIAL_MLADDER_BRONZE_INTERSTITIAL_ENABLE);
}

bool SilverGiftboxMilestoneActive() {
    return AdsEnabled() && SettingsStore::GetBool(Model::Settings::INTERSTITIAL_MLADDER_SILVER_INTERSTITIAL_ENABLE);
}

void ShowAd(bool bronzeGiftboxMilestoneReached, bool silverGiftboxMilestoneReached) {
    auto const details = CreateAdLoggingDetails(bronzeGiftboxMilestoneReached, silverGiftboxMilestoneReached);
    // With neither milestone reached, the location is passed as an empty string.
    Quizora::Instance().PlayInterstitialAdDuringGameplay(details.Location.value_or(""), "", "");
}

AdLoggingDetails CreateAdLoggingDetails(bool bronzeGiftboxMilestoneReached, bool silverGiftboxMilestoneReached) {
    // Bronze wins when both are reached.
    if (bronzeGiftboxMilestoneReached) return {"bronze box win"};
    if (silverGiftboxMilestoneReached) return {"silver box win"};
    return {};
}

}
