/*
 * Plays the part of an ad network with the game's own pages. Load announces an ad and then marks
 * its unit as ready, Show puts a page on screen, and Close ends it and reports how it went. Only
 * one ad shows at a time, and a unit has to be loaded again after each showing.
 */
#include "services/ads/network/HouseAdNetwork.h"

#include "engine/services/MainThread.h"
#include "engine/services/Preferences.h"
#include "services/ads/network/HouseAds.h"

namespace Com::Tarv::Spotrel {

static AdInfo HouseAd(AdType format, std::string const& adUnitId) {
    return {.AdUnitIdentifier = adUnitId,
            .AdFormat = format == AdType::Interstitial ? "interstitial" : "rewarded",
            .NetworkName = "house",
            .Revenue = 0};
}

// The subjects take turns, also across starts of the game.
static std::string NextSubject() {
    static constexpr std::array subjects{"experts", "lifelines", "boxes", "stages", "goals"};
    static constexpr char const* shownKey = "house_ads_shown";
    // The cast to unsigned keeps the index in range even for a negative stored number. A stored 5
    // gives turn 0, so "experts", and 1 is stored for the next time, which gives "lifelines".
    auto const turn = static_cast<unsigned>(Preferences::GetInt(shownKey)) % subjects.size();
    Preferences::SetInt(shownKey, static_cast<int>(turn) + 1);
    return subjects[turn];
}

void HouseAdNetwork::Initialize(StartOptions const&) {
    MainThread::Post([this] { Initialized.Raise(Configuration()); });
}

void HouseAdNetwork::Load(AdType format, std::string const& adUnitId) {
    // Load may be called from any thread, but readyUnits has no lock, so it is changed on the main
    // thread only.
    MainThread::Post([this, format, adUnitId] {
        Of(format).Loaded.Raise(adUnitId, HouseAd(format, adUnitId));
        // Behind what the listeners have posted: an ad that is shown before they know of it would report to nobody.
        MainThread::Post([this, adUnitId] { readyUnits.insert(adUnitId); });
    });
}

bool HouseAdNetwork::IsReady(AdType, std::string const& adUnitId) const {
    return !showing && readyUnits.contains(adUnitId);
}

void HouseAdNetwork::Show(AdType format, std::string const& adUnitId) {
    if (!IsReady(format, adUnitId))
        return Of(format).DisplayFailed.Raise(
            adUnitId, {showing ? ErrorCode::FullscreenAdAlreadyShowing : ErrorCode::FullscreenAdNotReady, "No ad"});
    AdInfo ad = HouseAd(format, adUnitId);
    ad.CreativeIdentifier = NextSubject();
    HouseAds::Show(ad.CreativeIdentifier, format == AdType::Rewarded,
                   [this, format, ad](bool watchedToTheEnd) { Close(format, ad, watchedToTheEnd); });
    showing = true;
    Of(format).Displayed.Raise(adUnitId, ad);
    // Raised although the revenue is 0, so that listeners hear of this showing too.
    Of(format).RevenuePaid.Raise(adUnitId, ad);
}

void HouseAdNetwork::Close(AdType format, AdInfo const& ad, bool watchedToTheEnd) {
    // The state is put in order before anyone is told, so a listener that asks IsReady already
    // finds this ad gone.
    showing = false;
    readyUnits.erase(ad.AdUnitIdentifier);
    // The reward must come before Hidden, because MediationAds reports a rewarded ad as skipped
    // when it hears Hidden first.
    if (format == AdType::Rewarded && watchedToTheEnd) Of(format).ReceivedReward.Raise(ad.AdUnitIdentifier, ad);
    Of(format).Hidden.Raise(ad.AdUnitIdentifier, ad);
}

}
