/*
 * Reports entering a gem rush and what was left over at its end. Both reports carry the event's
 * logging reference and the gems spent as the amount; the entry adds where it was opened from.
 */
#include "events/streaks/gembash/GemBashReports.h"

#include "events/IEvent.h"
#include "services/analytics/QuizoraLogger.h"

namespace QuizoraLogger {

static EventData GemsSpentIn(IEvent const& event, int totalGemsSpent) {
    return EventData().SetSource(event.GetLoggingReference()).SetAmount(totalGemsSpent);
}

void GemBashEventEnter(IEvent const& event, int totalGemsSpent, std::string const& location) {
    UIEvent("gembash_event_enter", GemsSpentIn(event, totalGemsSpent).SetLocation(location));
}

void GemBashEventLeftovers(IEvent const& event, int totalGemsSpent) {
    UIEvent("gembash_event_leftovers", GemsSpentIn(event, totalGemsSpent));
}

}
