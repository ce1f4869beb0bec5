/*
 * Keeps what was shown in memory only: the flags are plain globals, while the sightings of offers
 * sit in one map obtained from RunState, which the setter fills and both getters read through the
 * same lookup.
 */
#include "data/local/SessionData.h"

#include "core/time/QzoSystemTime.h"
#include "engine/frame/RunState.h"

namespace SessionData {
namespace {

struct LTOSessionData {
    int TimesSeen = 0;
    DateTime LastSeen;
};

std::unordered_map<std::string, LTOSessionData>& Sightings() {
    return RunState<std::unordered_map<std::string, LTOSessionData>>();
}

LTOSessionData SightingsOf(std::string const& offerReference) {
    // Looked up with find, not operator[], so that asking about an offer never seen adds no entry.
    auto const found = Sightings().find(offerReference);
    return found == Sightings().end() ? LTOSessionData{} : found->second;
}

}

void ResetData() {
    LTOModalShownAutomatically = LeaguesModalShownAutomatically = CalendarModalShownAutomatically = false;
    EventPanelNotificationsSeen = false;
}

void UpdateLTOOfferLastSeen(std::string const& offerReference) {
    SetLTOOfferLastSeen(offerReference, QzoSystemTime::Now());
}

void SetLTOOfferLastSeen(std::string const& offerReference, DateTime lastSeen) {
    // The first sighting creates the entry with a count of 0, which the next line makes 1.
    auto& sightings = Sightings()[offerReference];
    ++sightings.TimesSeen;
    sightings.LastSeen = lastSeen;
}

DateTime LTOOfferLastSeen(std::string const& offerReference) { return SightingsOf(offerReference).LastSeen; }

int LTOOfferTimesSeen(std::string const& offerReference) { return SightingsOf(offerReference).TimesSeen; }

}
