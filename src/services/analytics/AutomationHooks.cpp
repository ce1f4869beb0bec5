/*
 * Collects sent events for automated tests. A test registers which types it wants under which
 * event name, each event is checked against that, and the matches are kept in order for the run.
 */
#include "services/analytics/AutomationHooks.h"

#include "core/Failures.h"
#include "engine/frame/RunState.h"

namespace QuizoraLogger {
namespace {

struct Automation {
    OrderedMap<std::string, std::vector<std::string>> filters;
    std::vector<Com::Tarv::Ondex::BaseEvent> sent;
};
}

void RegisterFilters(OrderedMap<std::string, std::vector<std::string>> const& typesByName) {
    auto& filters = RunState<Automation>().filters;
    for (auto const& [name, types] : typesByName) {
        // A second filter for a name is refused rather than merged with the first.
        if (filters.contains(name)) throw InvalidArgument("There is a filter for " + name + " already.");
        filters[name] = types;
    }
}

void StoreOndexEventsForTesting(Com::Tarv::Ondex::BaseEvent const& event) {
    auto& automation = RunState<Automation>();
    // An event whose name has no filter is not kept, so filters must be registered before the
    // events of interest are sent.
    auto const* types = automation.filters.get_if(event.Name());
    if (types && std::ranges::find(*types, event.Type()) != types->end()) automation.sent.push_back(event);
}

std::vector<Com::Tarv::Ondex::BaseEvent> const& SentOndexObjs() { return RunState<Automation>().sent; }
}
