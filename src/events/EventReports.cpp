/*
 * Turns the event the player looks at into named UI reports with its reference, class and, where
 * useful, a duration or status.
 */
#include "events/EventReports.h"

#include "core/numbers/Numbers.h"
#include "core/time/TimeTools.h"
#include "events/IEvent.h"

namespace QuizoraLogger {

// Takes the plain Reference, while EventUIEvent takes GetLoggingReference.
static EventData PlainlyNamed(IEvent const& event) {
    return EventData().SetEventReference(event.Reference()).SetEventClass(event.GetLoggingClass());
}

void EventUIEvent(std::string const& eventName, IEvent const& event) {
    // Whole seconds, with fractions cut off, then clamped because the report takes an int.
    auto const left = std::chrono::duration_cast<std::chrono::seconds>(TimeTools::TimeUntil(event.EndTime()));
    UIEvent(eventName, EventData()
                           .SetEventReference(event.GetLoggingReference())
                           .SetEventClass(event.GetLoggingClass())
                           .SetDuration(Clamped<int>(left.count())));
}

void EventFAQModalOpen(IEvent const& event, EventData const& optionalData) {
    // The event is part of the report's name, so only the caller's data goes along.
    UIEvent(event.Reference() + "_faq_button_click", optionalData);
}

void EventEndingModalAppear(IEvent const& event) { UIEvent("event_ending_modal_appear", PlainlyNamed(event)); }

void InactiveEventModalAppear(IEvent const& event, std::string const& modalType) {
    UIEvent("inactive_event_modal_appear", PlainlyNamed(event).SetStatus(modalType));
}

}
