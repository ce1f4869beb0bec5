// The moments at which rooms move on, and when an open one will close.
#pragma once
#include "lobby/rooms/LockedStageController.h"

namespace LockedStageSchedule {

using Rooms = std::vector<LockedStageStore::Row>;

// Brings all rooms up to date, and answers with those to announce.
Rooms UpdateOnLobbyEnter();
// A room that is open already may be announced once more, to a player who has just played elsewhere.
Rooms UpdateAfterMatch(bool playedInRoom);
// One step, just before a match.
bool IsStillOpen(Model::LockedStage const& room);

// By the first criteria of their kinds that are switched on; neither for a room that is not open.
struct Forecast {
    std::optional<DateTime> LockTime;
    std::optional<std::int64_t> MatchesLeft;
};
Forecast ForecastOf(Model::LockedStageController const& room);

// So many whole hours longer the room stays open with its pass.
int PremiumExtensionHours(Model::LockedStage const& room);

}
