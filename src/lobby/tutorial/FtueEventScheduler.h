// Some live events are meant to be a player's first ones. They start for each player on their own, one group after the
// other; a record notes when each of them began, and when there was none left.
#pragma once
#include "core/time/DateTime.h"

#include <memory>
#include <string>
#include <vector>

class IEvent;

namespace FtueEventScheduler {
using Events = std::vector<std::shared_ptr<IEvent>>;

void Load(bool force = false);
void Unload();
bool Loaded();

// Once a second: gives the started events their times, and starts the next group when none of them runs.
void Update();

bool IsAllComplete();
void SetAllComplete(bool complete);
inline void CompleteAllFTUEEvents() { SetAllComplete(true); }

bool HasFTUEEventInProgress();
Events AllFTUEEventsInProgress();
Events AllStartedEvents();
std::vector<std::string> AllStartedEventReferences();
bool ContainsStartedFTUEEvent(std::string const& reference);

// At the beginning of this hour. Whichever way an event is moved, it keeps its length.
void ForceEventStartNow(IEvent& event);
void OverrideEventStartTime(IEvent& event, DateTime start);
void OverrideEventEndTime(IEvent& event, DateTime end);

// For the console.
void ResetStartedFTUEEvent(std::string const& reference);
void ResetAllStartedFTUEEvents();
void CompleteFTUEEvent(std::string const& reference);
}
