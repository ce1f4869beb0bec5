// What the game has already shown on its own since the player came back, so that nothing pops up twice. Never stored.
#pragma once
#include "core/time/DateTime.h"

#include <string>

namespace SessionData {

inline bool LTOModalShownAutomatically = false;
inline bool LeaguesModalShownAutomatically = false;
inline bool CalendarModalShownAutomatically = false;
inline bool EventPanelNotificationsSeen = false;

// A new session begins; the sightings of offers stay.
void ResetData();

void UpdateLTOOfferLastSeen(std::string const& offerReference);
void SetLTOOfferLastSeen(std::string const& offerReference, DateTime lastSeen);
// The start of year 1 for an offer never seen.
DateTime LTOOfferLastSeen(std::string const& offerReference);
int LTOOfferTimesSeen(std::string const& offerReference);

}
