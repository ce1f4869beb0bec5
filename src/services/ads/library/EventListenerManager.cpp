/*
 * Relays what the ad network says to listeners on the main thread. The constructor of Listeners
 * subscribes to the network's events; each handler copies its data and posts it, and the posted
 * step raises the matching event. The enumerations serve as array indexes, so their order ties
 * sources, events and listeners together. The functions below add to or remove from those events
 * through OfKind.
 */
#include "services/ads/library/EventListenerManager.h"

#include "core/Callback.h"
#include "engine/frame/RunState.h"
#include "engine/services/Log.h"
#include "engine/services/MainThread.h"
#include "services/ads/network/AdNetwork.h"

namespace Com::Tarv::Spotrel::EventListenerManager {
namespace {

// In the order of the enumerations.
struct Listeners {
    std::function<void(AdsSdkConfiguration const&)> OnSdkInitialized;
    // Sizes and positions follow AdUnitEvent and FailureEvent. A new kind needs its enumerator, a
    // larger size here and its source at the same position in the constructor.
    std::array<AdUnitListeners, 11> ByAdUnitEvent;
    std::array<FailureListeners, 4> ByFailure;

    // The handlers keep the address of this object, so it must stay in place for as long as the
    // network can call them.
    Listeners() {
        auto& network = AdNetwork::Current();
        auto &rewarded = network.Of(AdType::Rewarded), &interstitial = network.Of(AdType::Interstitial);
        // InterstitialOnAdLoadedEvent is number 6, so interstitial.Loaded stands at index 6 and
        // raises ByAdUnitEvent[6]. Swapping two entries would send events to the wrong listeners.
        std::array const adUnitSources{&rewarded.Loaded,     &rewarded.Displayed,      &rewarded.Clicked,
                                       &rewarded.Hidden,     &rewarded.ReceivedReward, &rewarded.RevenuePaid,
                                       &interstitial.Loaded, &interstitial.Displayed,  &interstitial.Clicked,
                                       &interstitial.Hidden, &interstitial.RevenuePaid};
        // Here interstitial comes first, as in FailureEvent, the other way round from the list
        // above.
        std::array const failureSources{&interstitial.LoadFailed, &interstitial.DisplayFailed, &rewarded.LoadFailed,
                                        &rewarded.DisplayFailed};
        network.Initialized.Subscribe([this](AdsSdkConfiguration const& configuration) {
            // OnSdkInitialized is read when the posted step runs, so a listener set before then
            // still hears it. The configuration is not kept for one set later.
            MainThread::Post([this, configuration] { SafeInvoke(OnSdkInitialized, configuration); });
        });
        for (std::size_t kind = 0; kind < adUnitSources.size(); ++kind)
            adUnitSources[kind]->Subscribe([this, kind](std::string const& id, AdInfo const& ad) {
                // Copies the ID and the record, since the references need not outlive the
                // network's call. The same holds for failures below.
                MainThread::Post([this, kind, id, ad] { ByAdUnitEvent[kind].Raise(id, ad); });
            });
        for (std::size_t kind = 0; kind < failureSources.size(); ++kind)
            failureSources[kind]->Subscribe([this, kind](std::string const& id, ErrorInfo const& error) {
                MainThread::Post([this, kind, id, error] { ByFailure[kind].Raise(id, error, {}); });
            });
    }
};

// Gives null and logs a warning for a number outside the array. A negative one becomes a huge
// index in the cast and is caught by the same test.
template <class Events, class Kind> Events::value_type* OfKind(Events& events, Kind kind) {
    auto const index = static_cast<std::size_t>(kind);
    if (index < events.size()) return &events[index];
    Log::Warning("Passed unknown event type!");
    return nullptr;
}

}

void AddMediationInitializedListener(std::function<void(AdsSdkConfiguration const&)> callback) {
    RunState<Listeners>().OnSdkInitialized = std::move(callback);
}

ListenerToken AddAdUnitListener(Referable const& owner, AdUnitListeners::Listener callback, AdUnitEvent eventType) {
    auto* const listeners = OfKind(RunState<Listeners>().ByAdUnitEvent, eventType);
    // An unknown kind gives an empty token, and the callback is dropped.
    return listeners ? listeners->Add(owner, std::move(callback)) : ListenerToken();
}

// Needs the kind the listener was added with, because each kind has its own event and only that
// one is searched.
void RemoveAdUnitListener(ListenerToken listener, AdUnitEvent eventType) {
    if (auto* const listeners = OfKind(RunState<Listeners>().ByAdUnitEvent, eventType)) listeners->Remove(listener);
}

ListenerToken AddAdUnitFailureListener(Referable const& owner, FailureListeners::Listener callback,
                                       FailureEvent eventType) {
    auto* const listeners = OfKind(RunState<Listeners>().ByFailure, eventType);
    return listeners ? listeners->Add(owner, std::move(callback)) : ListenerToken();
}

void RemoveAdUnitFailureListener(ListenerToken listener, FailureEvent eventType) {
    if (auto* const listeners = OfKind(RunState<Listeners>().ByFailure, eventType)) listeners->Remove(listener);
}

}
