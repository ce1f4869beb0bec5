/*
 * Turns the steps of an ad's life into analytics events and hands them to Send. Requests and
 * responses go as typed events with ad type, provider and advertising id, plus facts built by the
 * helper for that ad type. Impressions and the debug reports name their category and event as text
 * and use the general slots of EventData. The ids of match and advertising are asked for at the
 * moment of the report, so a late call reports the values of that later moment.
 */
#include "services/analytics/reports/AdReports.h"

namespace QuizoraLogger {
namespace {

namespace Ondex = Com::Tarv::Ondex;

constexpr char const* adProvider = "spotrel";

// An interstitial has no placement name from the caller: the match id stands in its place, while
// RewardedFacts takes a real placement.
EventData InterstitialFacts(Services::AdService::AdLoggingDetails const& details) {
    EventData facts;
    facts.SetPlacement(MatchId());
    if (details.Location) facts.SetLocation(details.Location);
    return facts;
}

EventData RewardedFacts(std::string const& placement, Services::AdService::AdLoggingDetails const& details) {
    EventData facts;
    facts.SetPlacement(placement).SetLocation(details.Location);
    if (details.BoxReference) facts.SetGiftbox(details.BoxReference);
    if (details.BoxId) facts.SetBoxId(details.BoxId);
    return facts;
}

// An empty status, the default in the header, leaves the slot unset instead of sending an empty
// text.
EventData AdTroubleFacts(std::string const& type, std::string const& status) {
    EventData facts;
    facts.SetType(type);
    if (!status.empty()) facts.SetStatus(status);
    return facts;
}

}

void AdsLogger::InterstitialAdRequest(Services::AdService::AdLoggingDetails const& details) {
    Send(Ondex::AdRequest(Ondex::AdType::interstitial, adProvider, AdvertisingId()), InterstitialFacts(details));
}

void AdsLogger::RewardedAdRequest(std::string const& placement, Services::AdService::AdLoggingDetails const& details) {
    Send(Ondex::AdRequest(Ondex::AdType::rewarded, adProvider, AdvertisingId()), RewardedFacts(placement, details));
}

void AdsLogger::InterstitialAdResponse(Com::Tarv::Ondex::AdStatus status,
                                       Services::AdService::AdLoggingDetails const& details) {
    Send(Ondex::AdResponse(Ondex::AdType::interstitial, adProvider, status, AdvertisingId()),
         InterstitialFacts(details));
}

void AdsLogger::RewardedAdResponse(Com::Tarv::Ondex::AdStatus status, std::string const& placement,
                                   Services::AdService::AdLoggingDetails const& details) {
    Send(Ondex::AdResponse(Ondex::AdType::rewarded, adProvider, status, AdvertisingId()),
         RewardedFacts(placement, details));
}

void AdsLogger::ImpressionResponse(Services::AdService::OndexImpressionData const& impression) {
    EventData facts;
    // The general slots are reused here: the group type goes as source, the ad group name as
    // product name, the impression id as stock and the precision as subject. Whoever reads
    // "response_ilrd" depends on this mapping.
    facts.SetTarvAdId(impression.AdUnitId).SetSource(impression.AdUnitGroupType).SetName(impression.AdUnitName);
    facts.SetProvider(impression.AdProviderName).SetType(impression.AdType).SetProductName(impression.AdGroupName);
    facts.SetStock(impression.ImpressionId).SetSubject(impression.Precision);
    // This tests whether there is a price, not its size: 0.0 is sent, a missing price is not.
    if (impression.UsdPrice) facts.SetUsdPrice(*impression.UsdPrice);
    if (impression.GameAdPlacement) facts.SetPlacement(impression.GameAdPlacement);
    if (impression.MatchId) facts.SetMatchId(impression.MatchId);
    Send("ad", "response_ilrd", facts);
}

void AdsLogger::InterstitialAdFailureDebug(std::string const& failureReason) {
    Send("debug", "interstitial_ad_failure", EventData().SetType(failureReason));
}

void AdsLogger::RewardedAdFailureDebug(std::string const& failureReason, std::string const& status,
                                       std::string const& additionalInfo) {
    EventData facts = AdTroubleFacts(failureReason, status);
    // The source slot holds the additional info here, the step in AdTimeoutDebug and the action in
    // AdLoadDebug.
    if (!additionalInfo.empty()) facts.SetSource(additionalInfo);
    Send("debug", "rewarded_ad_failure", facts);
}

void AdsLogger::AdTimeoutDebug(std::string const& adType, std::string const& timeoutStep, std::string const& status) {
    // The type slot holds the ad type here and in AdLoadDebug, but the reason in the two failure
    // reports.
    Send("debug", "ad_timeout", AdTroubleFacts(adType, status).SetSource(timeoutStep));
}

void AdsLogger::AdLoadDebug(std::string const& adType, std::string const& action, std::string const& status) {
    Send("debug", "ad_load", AdTroubleFacts(adType, status).SetSource(action));
}
}
