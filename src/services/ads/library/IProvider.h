// What the ads library needs of whoever supplies it with ads.
#pragma once
#include "services/ads/library/AdPlacement.h"

#include <vector>

namespace Com::Tarv::Spotrel {

// An explicit 32-bit type fixes the size of the value wherever it is kept.
enum class AdProvider : std::int32_t { Mediation };

class IProvider {
public:
    virtual ~IProvider() = default;

    virtual std::string GetName() const = 0;
    virtual std::string GetVersionNumber() const = 0;
    // Comes before the other requests: MediationProvider makes the objects they use only in here.
    virtual void Initialize(std::vector<AdPlacement> const& adPlacements, bool forceIosFacebookTracking,
                            std::string const& userId, bool enableVerboseLogging) = 0;
    virtual bool IsAdReady(AdPlacement const& adPlacement) const = 0;
    virtual void FetchAd(AdPlacement const& adPlacement, OnAdLoaded onLoaded) = 0;
    // With MediationProvider, false means that no ad was ready and none was started. True means
    // only that the network was asked to show one; how it ended comes through onAdShown.
    virtual bool ShowAd(AdPlacement const& adPlacement, bool forceInvokeOnAdShown, OnAdShown onAdShown,
                        OnImpressionTracked onImpressionTracked) = 0;
    virtual bool CanBeFetched(AdPlacement const& adPlacement) const = 0;
    virtual void HideBanner(BannerAdPlacement const& bannerAdPlacement) = 0;
    virtual void BlockLegitimateInterest(bool block) = 0;
    virtual void AddAdPlacement(AdPlacement const& placement) = 0;
};

}
