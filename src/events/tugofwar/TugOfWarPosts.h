// The way of a player's points to the scoreboards of a tug of war. Earned points are stored with the match that won
// them, leave once it is stored, and are sent again until they arrive or the event's result is known.
#pragma once
#include "core/Callback.h"

#include <cstdint>

class LiveCollectionEvent;

namespace TugOfWarPosts {

void SendProgress(int points, LiveCollectionEvent const& event);
// Once a second while the event runs.
void Deliver(LiveCollectionEvent const& event);
// Points of ended events that found no network in time. Who asks for results waits for the callback: they count, too.
void DeliverLate(Callback onComplete);

// What the player had before the points that he has just earned.
std::int64_t ResultWalletAmount(LiveCollectionEvent const& event, int pointsJustEarned);

}
