// For those who want to hear everything of a kind that the ad network says, whoever asked for the ad. They hear it on
// the main thread, until their owner goes or they are removed.
#pragma once
#include "engine/frame/Event.h"
#include "services/ads/records/AdInfo.h"

namespace Com::Tarv::Spotrel::EventListenerManager {

enum class AdUnitEvent : std::int32_t {
    RewardedOnAdLoadedEvent,
    RewardedOnAdDisplayedEvent,
    RewardedOnAdClickedEvent,
    RewardedOnAdHiddenEvent,
    RewardedOnAdReceivedRewardEvent,
    RewardedOnAdRevenuePaidEvent,
    InterstitialOnAdLoadedEvent,
    InterstitialOnAdDisplayedEvent,
    InterstitialOnAdClickedEvent,
    InterstitialOnAdHiddenEvent,
    InterstitialOnAdRevenuePaidEvent
};

enum class FailureEvent : std::int32_t {
    InterstitialOnAdLoadFailedEvent,
    InterstitialOnAdDisplayFailedEvent,
    RewardedOnAdLoadFailedEvent,
    RewardedOnAdDisplayFailedEvent
};

// Both are told the ad unit first. A failure comes with the record of no ad.
using AdUnitListeners = Event<std::string const&, AdInfo const&>;
using FailureListeners = Event<std::string const&, ErrorInfo const&, AdInfo const&>;

// There is one; it replaces the one before.
void AddMediationInitializedListener(std::function<void(AdsSdkConfiguration const&)> callback);

ListenerToken AddAdUnitListener(Referable const& owner, AdUnitListeners::Listener callback, AdUnitEvent eventType);
void RemoveAdUnitListener(ListenerToken listener, AdUnitEvent eventType);
ListenerToken AddAdUnitFailureListener(Referable const& owner, FailureListeners::Listener callback,
                                       FailureEvent eventType);
void RemoveAdUnitFailureListener(ListenerToken listener, FailureEvent eventType);

}
