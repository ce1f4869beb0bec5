// A line of the analytics names one live event, however many run.
#pragma once
#include <memory>
#include <vector>

class EventData;
class IEvent;

namespace EventLoggingHelper {

using LiveEvent = std::shared_ptr<IEvent>;

// A plain collection event before any other collection event, and that before the rest. None of an empty list.
LiveEvent ChooseSingleEventToLogFor(std::vector<LiveEvent> const& events);
// Adds its reference and class; nothing for none.
void NameEvent(EventData& data, LiveEvent const& event);

}
