// What is reported when the player looks at a live event.
#pragma once
#include "services/analytics/QuizoraLogger.h"

class IEvent;

namespace QuizoraLogger {

// With the seconds that the event has left.
void EventUIEvent(std::string const& eventName, IEvent const& event);
void EventFAQModalOpen(IEvent const& event, EventData const& optionalData = {});
void EventEndingModalAppear(IEvent const& event);
void InactiveEventModalAppear(IEvent const& event, std::string const& modalType);

}
