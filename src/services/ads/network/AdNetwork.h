// Where ads come from. It is asked on the main thread, but for `Load`, and may answer on any thread. The game's own
// is the HouseAdNetwork.
#pragma once
#include "services/ads/records/AdInfo.h"
#include "services/ads/records/ImpressionData.h"

#include <functional>
#include <memory>
#include <mutex>
#include <vector>

namespace Com::Tarv::Spotrel {

// Like an Event, but any thread may raise it. Subscriptions last.
template <class... Arguments> class Notification {
public:
    void Subscribe(std::function<void(Arguments const&...)> handler) {
        std::lock_guard const lock(mutex);
        handlers.push_back(std::move(handler));
    }
    void Raise(Arguments const&... arguments) {
        std::unique_lock lock(mutex);
        auto const subscribed = handlers;
        lock.unlock();
        for (auto const& handler : subscribed) handler(arguments...);
    }

private:
    std::mutex mutex;
    std::vector<std::function<void(Arguments const&...)>> handlers;
};

class AdNetwork {
public:
    // Each names the ad unit.
    struct FormatNotifications {
        Notification<std::string, AdInfo> Loaded, Displayed, Clicked, Hidden, ReceivedReward, RevenuePaid;
        Notification<std::string, ErrorInfo> LoadFailed, DisplayFailed;
    };
    struct StartOptions {
        std::string SdkKey;
        std::string UserId;
        bool VerboseLogging = false;
        std::vector<std::optional<std::string>> AdUnitIds{};
    };

    // The one of this run of the game.
    static AdNetwork& Current();
    // For tests: the next runs get their network from here. Without a function it is the game's own again.
    static void Replace(std::function<std::unique_ptr<AdNetwork>()> make);

    virtual ~AdNetwork() = default;

    virtual std::string Version() const = 0;
    virtual void Initialize(StartOptions const& options) = 0;
    virtual void Load(AdType format, std::string const& adUnitId) = 0;
    virtual bool IsReady(AdType format, std::string const& adUnitId) const = 0;
    virtual void Show(AdType format, std::string const& adUnitId) = 0;

    // Not every network has banners, asks for consent or has a screen for its developers.
    virtual float GetAdaptiveBannerHeight(float /*width*/) const { return 0; }
    virtual void HideBanner(std::string const& /*adUnitId*/) {}
    virtual AdsSdkConfiguration Configuration() const { return {ConsentDialogState::DoesNotApply}; }
    virtual bool HasUserConsent() const { return false; }
    virtual void SetHasUserConsent(bool /*consented*/) {}
    virtual void ShowConsentDialog() {}
    virtual void ShowMediationDebugger() {}

    Notification<AdsSdkConfiguration> Initialized;
    Notification<> ConsentDialogDismissed;
    FormatNotifications& Of(AdType format) { return format == AdType::Interstitial ? interstitial : rewarded; }

private:
    FormatNotifications interstitial;
    FormatNotifications rewarded;
};

}
