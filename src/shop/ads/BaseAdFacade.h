// Keeps one ad of a format loaded for as long as the player may see that format, and sees to it that a request to show
// one is answered even when the network stays silent.
#pragma once
#include "core/scheduling/ActionBackoff.h"
#include "services/ads/gateways/ISpotrelGateway.h"
#include "services/ads/records/AdInfo.h"
#include "services/ads/records/AdLoggingDetails.h"

#include <array>

namespace Services::AdService::AdFacades {

// True when the ad was watched to its end.
using OnAdClosed = std::function<void(bool watched)>;

class BaseAdFacade : public Referable {
public:
    // The ads have started: until then nothing is ready and nothing loads.
    void Connect(std::shared_ptr<SpotrelGateways::ISpotrelGateway> gateway, Component& owner);
    void InitializeAdLoadBackoff();
    Spotrel::AdPlacement const& SpotrelPlacement() const { return spotrelPlacement.value(); }

    bool IsReady() const { return spotrelGateway && spotrelGateway->IsReady(SpotrelPlacement()); }
    // The player may be shown this format now.
    virtual bool IsEligible() const = 0;
    // Forced, also for a player who is not eligible.
    void LoadIfNecessary(bool force = false);

protected:
    // A showing has one second of grace after its main time-out.
    using TimeoutRefs = std::array<std::string, 2>;

    explicit BaseAdFacade(Spotrel::AdType adFormat)
        : format(adFormat) {}

    std::string TypeOfAdForLogging() const {
        return format == Spotrel::AdType::Interstitial ? "interstitial" : "rewarded";
    }
    int AdTimeout() const;

    // Marks an ad as in progress until the returned callback is called.
    static OnAdClosed StartWatching(OnAdClosed onClose);
    TimeoutRefs ScheduleAdTimeout(Callback onTimeout);
    // False, and the time-out is called off, when nothing could be shown.
    bool ShowThroughGateway(TimeoutRefs const& timeoutRefs, std::optional<std::string> const& gamePlacement,
                            Spotrel::OnAdShown onAdShown);
    // False when the time-out has answered already.
    bool AcceptOutcome(Spotrel::AdResult result, TimeoutRefs const& timeoutRefs);

    static std::string Said(bool fact) { return fact ? "True" : "False"; }

private:
    Spotrel::AdPlacement PlacementFromSettings() const;
    void LoadInitialAd(bool initialLoad);
    void OnLoadFinished(bool loadSuccessful);
    void FailureEventListener(Spotrel::ErrorInfo const& error);
    void LogImpressionData(Spotrel::ImpressionData const& impression, std::optional<std::string> gamePlacement) const;

    Spotrel::AdType format;
    std::optional<Spotrel::AdPlacement> spotrelPlacement;
    Ref<Component> behaviour;
    std::shared_ptr<SpotrelGateways::ISpotrelGateway> spotrelGateway;
    WaitHandle loadTimeout;
    std::optional<::Utilities::ActionBackoff> adLoadBackoff;
};

}
