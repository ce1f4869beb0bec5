// For automated checks: keeps copies of the events that they ask for. The game itself asks for none and hands none in;
// a check does that from `OndexAnalytics::OnQueued`.
#pragma once
#include "services/analytics/events/BaseEvent.h"

namespace QuizoraLogger {

// The types to keep, by the name of an event. A name that is registered already raises InvalidArgument.
void RegisterFilters(OrderedMap<std::string, std::vector<std::string>> const& typesByName);
void StoreOndexEventsForTesting(Com::Tarv::Ondex::BaseEvent const& event);
std::vector<Com::Tarv::Ondex::BaseEvent> const& SentOndexObjs();
}
