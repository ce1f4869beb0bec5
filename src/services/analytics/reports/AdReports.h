// What is reported of ads: each request, how it ended, what an impression earned, and what went wrong.
#pragma once
#include "services/ads/records/AdLoggingDetails.h"
#include "services/analytics/QuizoraLogger.h"
#include "services/analytics/events/StandardEvents.h"

namespace Services::AdService {

// One ad that was seen, as its network tells it.
struct OndexImpressionData {
    std::string AdUnitId;
    // Empty means that no revenue is known, and the report then leaves the price out.
    std::optional<double> UsdPrice;
    // Filled from the record's AdGroupType and reported as the source.
    std::string AdUnitGroupType;
    std::string AdUnitName;
    // The game's own word for the place, given by the caller and not by the ad library. Without
    // one the report has no placement.
    EventData::Text GameAdPlacement;
    std::string AdProviderName;
    std::string AdType;
    std::string AdGroupName;
    std::string ImpressionId;
    std::string Precision;
    // Filled by Construct for interstitials only; the report of other ads carries no match id.
    EventData::Text MatchId;

    // From the ad library's record. The type is "banner", "interstitial" or "rewarded".
    template <class Impression> static OndexImpressionData
    Construct(Impression const& impression, std::string const& adType, EventData::Text gamePlacement) {
        // The values are matched to the fields by position. Most are strings, so swapping two
        // fields or two values would still compile and mix up the report. The comparison at the
        // end is exact: "interstitial" brings the current match id, any other spelling brings
        // none.
        return {impression.AdUnitId,
                impression.PublisherRevenue,
                impression.AdGroupType,
                impression.AdUnitName.value_or(""),
                std::move(gamePlacement),
                impression.NetworkName,
                adType,
                impression.AdGroupName,
                impression.ImpressionId,
                impression.Precision,
                adType == "interstitial" ? EventData::Text(QuizoraLogger::MatchId()) : std::nullopt};
    }
};
}

namespace QuizoraLogger {
namespace AdsLogger {

void InterstitialAdRequest(Services::AdService::AdLoggingDetails const& details);
void RewardedAdRequest(std::string const& placement, Services::AdService::AdLoggingDetails const& details);
void InterstitialAdResponse(Com::Tarv::Ondex::AdStatus status, Services::AdService::AdLoggingDetails const& details);
void RewardedAdResponse(Com::Tarv::Ondex::AdStatus status, std::string const& placement,
                        Services::AdService::AdLoggingDetails const& details);
// Fill the record through Construct, which settles whether a match id belongs to it.
void ImpressionResponse(Services::AdService::OndexImpressionData const& impression);

void InterstitialAdFailureDebug(std::string const& failureReason);
// Only the reason is needed; a status or info left empty doesn't appear in the event.
void RewardedAdFailureDebug(std::string const& failureReason, std::string const& status = "",
                            std::string const& additionalInfo = "");
// The step is sent as the source and the ad type as the type.
void AdTimeoutDebug(std::string const& adType, std::string const& timeoutStep, std::string const& status = "");
void AdLoadDebug(std::string const& adType, std::string const& action, std::string const& status = "");
}
}
