/*
 * Counts declined rewarded ads in the user's data and, once there are enough, stores the time at
 * which a cool-down starts. While it lasts, and an interstitial can be shown, that takes the place
 * of the rewarded offer. InterstitialIsDue does both steps, so even the two questions asked at the
 * end of a game may write. None of this happens unless the test is active.
 */
#include "shop/ads/InterstitialAdOnRewardedAdDeclines.h"

#include "core/time/QzoSystemTime.h"
#include "core/time/TimeTools.h"
#include "data/local/StoredDate.h"
#include "data/local/Transaction.h"
#include "data/local/UserDataStore.h"
#include "data/settings/ABTests.h"
#include "data/settings/SettingsStore.h"
#include "shop/ads/QzoAdsService.h"

namespace InterstitialAdOnRewardedAdDeclines {
namespace {

void DisableRewardedAdsIfApplicable() {
    // With a setting of 3, the third decline in a row gets past this check.
    if (NumberOfRewardedAdDeclines() <
        SettingsStore::GetInt(Model::Settings::REWARDED_AD_DISMISSALS_BEFORE_INTERSTITIALS))
        return;
    // Saved together: a count back at 0 without the new time would lose the declines and start no
    // cool-down.
    Com::Tarv::Sqlite::Transaction transaction;
    UserDataStore::Set(NUMBER_OF_REWARDED_AD_DECLINES_USERDATA_KEY, 0);
    UserDataStore::Set(TIME_WHEN_REWARDED_AD_LAST_OVERRIDDEN_USERDATA_KEY,
                       TimeTools::StringFromDate(QzoSystemTime::Now()));
    transaction.Commit();
}

// A cool-down of zero never ends.
bool ShouldShowInterstitial() {
    auto const since = TimeWhenRewardedAdLastOverriddenByInterstitial();
    // With no interstitial to show, the rewarded offer returns, even during the cool-down.
    if (!QzoAdsService::Instance().InterstitialAd().CanShow() || !since) return false;
    std::chrono::seconds const cooldown(
        SettingsStore::GetInt(Model::Settings::REWARDED_AD_COOLDOWN_SECONDS_AFTER_INTERSTITIAL));
    // With 3600 seconds, an override at 12:00 holds until just before 13:00.
    return cooldown == 0s || QzoSystemTime::Now() < *since + cooldown;
}

bool InterstitialIsDue() {
    if (!ABTestEnabled()) return false;
    // Comes first, so that the decline which fills the count already has its effect in this
    // answer.
    DisableRewardedAdsIfApplicable();
    return ShouldShowInterstitial();
}

}

bool ABTestEnabled() { return ABTests::IsActive(ABTests::REWARDED_AD_COOLDOWN_AFTER_INTERSTITIAL); }

int NumberOfRewardedAdDeclines() { return UserDataStore::GetInt(NUMBER_OF_REWARDED_AD_DECLINES_USERDATA_KEY, 0); }

std::optional<DateTime> TimeWhenRewardedAdLastOverriddenByInterstitial() {
    DateTime const time =
        PastOrNever(ReadStoredDate("InterstitialAdOnRewardedAdDeclines",
                                   UserDataStore::GetString(TIME_WHEN_REWARDED_AD_LAST_OVERRIDDEN_USERDATA_KEY, "")));
    // ReadStoredDate gives a default date for text it can't read; here that becomes no date at
    // all, and so no cool-down.
    return time == DateTime() ? std::nullopt : std::optional(time);
}

void OnRewardedAdDeclined(Callback onComplete) {
    if (ABTestEnabled())
        UserDataStore::Set(NUMBER_OF_REWARDED_AD_DECLINES_USERDATA_KEY, NumberOfRewardedAdDeclines() + 1);
    // The new decline is already counted. The setting is asked first because InterstitialIsDue may
    // reset the count and start the cool-down.
    if (SettingsStore::GetBool(Model::Settings::INTERSTITIAL_RIGHT_AFTER_REWARDED_AD) && InterstitialIsDue())
        QzoAdsService::Instance().InterstitialAd().Show({}, [onComplete](bool) { SafeInvoke(onComplete); });
    else
        SafeInvoke(onComplete);
}

void OnRewardedAdAccepted() {
    if (ABTestEnabled()) UserDataStore::Set(NUMBER_OF_REWARDED_AD_DECLINES_USERDATA_KEY, 0);
}

// The opposite of the question below. Whichever is asked first may start the cool-down; the other
// then finds the count at 0 and reads the stored time.
bool ShouldShowRewardedAdPromptAtGameEnd() { return !InterstitialIsDue(); }

bool ShouldShowInterstitialDuringSceneTransitionInsteadOfRewardedAtGameEnd() { return InterstitialIsDue(); }

}
