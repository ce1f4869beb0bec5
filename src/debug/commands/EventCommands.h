// What commands do with a live event of any kind.
#pragma once
#include "core/time/QzoSystemTime.h"
#include "events/EventService.h"

namespace ConsoleCommands {

// A new start and end, also for what a roll-back loads anew; `change` may do more to the event's row. None when there
// is no such event.
using ChangeDynamicRow = std::function<void(Model::DynamicEvent&)>;
std::shared_ptr<IEvent> MoveEvent(std::string const& reference, DateTime start, DateTime end,
                                  ChangeDynamicRow const& change = {});
// The same event once more, under another reference and at other times. False when there is no such event.
bool DuplicateCollectionEvent(std::string const& oldReference, std::string const& newReference, DateTime start,
                              DateTime end);
void EnableFeatureOf(IEvent const& event);
// The event's feature is open, and the player begins anew.
void PrepareEventToForceStart(IEvent const& event);
void EventStop(std::string const& reference, int seconds = 0);
void EventProgressReset(std::string const& reference);
void EventAddProgress(std::string const& reference, int amount);
// A copy of a tug of war that begins now, with so many made-up players.
void TOWFake(std::string const& eventToDup, int lengthInMinutes, int fakeEntries);

std::string EventInfo(IEvent const& event);

}
