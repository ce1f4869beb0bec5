#include "match/hooks/EventLoggingHelper.h"

// Not yet: events. match fills these in when IEvent is there.
namespace EventLoggingHelper {
LiveEvent ChooseSingleEventToLogFor(std::vector<LiveEvent> const& events) {
    return events.empty() ? nullptr : events[0];
}
void NameEvent(EventData&, LiveEvent const&) {}
}
