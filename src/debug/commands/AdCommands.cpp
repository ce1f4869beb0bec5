// Advertising.
#include "core/time/QzoSystemTime.h"
#include "debug/commands/CommandTables.h"
#include "player/PlayerStats.h"
#include "services/ads/network/AdNetwork.h"
#include "shop/ads/AdDebugDataHolder.h"
#include "shop/ads/AdTracker.h"
#include "shop/ads/QzoAdsService.h"

namespace ConsoleCommands {
namespace {

namespace Switches = Services::AdService::AdDebugDataHolder;

// Both helpers ask the service anew at each call and return a reference, so the switches below act
// on the service's own ad and not on a copy.
auto& Interstitials() { return QzoAdsService::Instance().InterstitialAd(); }
auto& RewardedAds() { return QzoAdsService::Instance().RewardedAd(); }

// Only reads, so it can be run between the toggles to see which of them are on. The toggles
// themselves report nothing.
Json AdStatus() {
    return Json::Object()
        .Set("interstitials_disabled", Interstitials().IsDisabled())
        .Set("interstitial_ready", Interstitials().IsReady())
        .Set("rewarded_ready", RewardedAds().IsReady())
        .Set("loading_disabled", Switches::DebugDisableAdLoad())
        .Set("showing_skipped", Switches::DebugSkipShowingAd());
}

Json SpenderStatus() {
    auto const stats = PlayerStats::GetUserInstance();
    // Counting in a double with a period of 86400 seconds keeps parts of a day: 36 hours are
    // 129600 seconds and give 1.5, where whole days would give 1.
    auto const days = std::chrono::duration<double, std::ratio<86400>>(Com::Tarv::Utilities::SystemTime::Now() -
                                                                       stats->LastPurchaseTime());
    return Json::Object()
        .Set("last_purchase", ToJson(stats->LastPurchaseTime()))
        .Set("days_since", RoundHalfToEven(days.count() * 10) / 10)
        .Set("recent_spender", stats->IsRecentSpenderForAds());
}

}

ConsoleTable AdCommands() {
    static ConsoleCommand const commands[]{
        {"ShowMediationDebugger", "", "Show the ad network's own debugging screen",
         [] {
             // The status is read after the call that opens the screen, and doesn't wait for the
             // screen to be closed.
             Com::Tarv::Spotrel::AdNetwork::Current().ShowMediationDebugger();
             return AdStatus();
         }},
        {"AdsReset", "", "reset rewarded ads watched", Model::AdTracker::DebugReset},
        {"AdsPrintWatched", "", "print tracking data for watching rewarded ads", Model::AdTracker::DebugPrintAll},
        {"AdsDisableToggle", "", "Toggles disabling interstitial ads",
         [] { Interstitials().SetIsDisabled(!Interstitials().IsDisabled()); }},
        {"AdsSkipLoadingToggle", "", "Toggles disabling ad loading",
         [] { Switches::SetDebugDisableAdLoad(!Switches::DebugDisableAdLoad()); }},
        {"AdsSkipShowingToggle", "", "Toggles short circuiting of ad showing",
         [] { Switches::SetDebugSkipShowingAd(!Switches::DebugSkipShowingAd()); }},
        {"AdsForceShowRewardedAd", "", "Force shows a rewarded ad",
         [] {
             // Loading is asked for before showing, so that an ad that isn't there yet is at least
             // requested.
             RewardedAds().LoadIfNecessary(true);
             auto const placements = AdPlacementStore::All();
             // Calling front() on an empty list is undefined, so without any placement a null
             // pointer is passed instead. Otherwise the first placement of the store serves,
             // whichever that is.
             RewardedAds().ShowForPlacement(placements.empty() ? nullptr : placements.front(), {}, {}, true);
         }},
        {"AdsForceShowInterstitialAd", "", "Force shows an interstitial ad",
         [] {
             // The same order as for the rewarded ad, but an interstitial is shown without a
             // placement.
             Interstitials().LoadIfNecessary(true);
             Interstitials().Show({}, {}, true);
         }},
        {"AdsPrintDebugStatus", "", "Displays settings for ad debugging", AdStatus},
        {"AdsPrintSpenderStatus", "", "Displays spender status for ad debugging", SpenderStatus},
        {"AdsPrintDisableStatus", "", "Displays interstitial ads status",
         [] { return Interstitials().IsDisabled() ? "disabled" : "enabled"; }},
    };
    return commands;
}

}
