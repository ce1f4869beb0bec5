// After a match the player is offered a gift for an ad. One who has declined that several times in a row is not asked
// for a while, and gets an interstitial in its place.
#pragma once
#include "core/Callback.h"
#include "core/time/DateTime.h"

#include <optional>

namespace InterstitialAdOnRewardedAdDeclines {

inline constexpr char const* NUMBER_OF_REWARDED_AD_DECLINES_USERDATA_KEY = "numberOfRewardedAdDeclines";
inline constexpr char const* TIME_WHEN_REWARDED_AD_LAST_OVERRIDDEN_USERDATA_KEY = "lastTimeSeenInterstitialAd";

bool ABTestEnabled();
int NumberOfRewardedAdDeclines();
std::optional<DateTime> TimeWhenRewardedAdLastOverriddenByInterstitial();

// May show an interstitial before it completes.
void OnRewardedAdDeclined(Callback onComplete);
void OnRewardedAdAccepted();

bool ShouldShowRewardedAdPromptAtGameEnd();
bool ShouldShowInterstitialDuringSceneTransitionInsteadOfRewardedAtGameEnd();

}
