/*
 * Turns reports from the game into events and hands them to OndexAnalytics. The typed reports end
 * in the first Send, which refreshes the player's context, copies the payload into the event and
 * passes it on. The running match, the seconds left and the test switch live in one LoggerState,
 * reached through RunState.
 */
#include "services/analytics/QuizoraLogger.h"

#include "engine/services/Guid.h"
#include "engine/services/Preferences.h"
#include "services/analytics/events/StandardEvents.h"
#include "services/analytics/runtime/OndexAnalytics.h"

namespace QuizoraLogger {
namespace {

namespace Ondex = Com::Tarv::Ondex;

struct LoggerState {
    std::string matchIdentifier = Guid::Empty;
    int secondsLeftInLastQuestion = 0;
    bool unitTestMode = false;
};

// An empty source becomes an absent one, so the event gets no empty text.
EventData::Text SourceOrNone(std::string const& source) {
    return source.empty() ? std::nullopt : EventData::Text(source);
}
}

void Send(Ondex::BaseEvent event, EventData const& payload, bool updateContextData) {
    // Stands first, so that in test mode the context is not refreshed either.
    if (UnitTestMode()) return;
    if (updateContextData) UpdateContextData();
    payload.Populate(event);
    Ondex::OndexAnalytics::Instance().Send(std::move(event));
}

void Send(std::string const& type, std::string const& name, EventData const& payload) {
    Send(Ondex::GenericEvent(type, name), payload);
}

void ItemTransaction(std::string const& eventName, std::string itemReference, std::int64_t delta,
                     std::int64_t originalQuantity, std::string const& source, EventData const& payload) {
    // Must run before the event is built: it takes itemReference by reference and may put the
    // family's name there, which the event then carries.
    EventData const facts = ItemTransactionProperties(itemReference, payload);
    Send(Ondex::ItemTransaction(eventName, itemReference, delta, originalQuantity, SourceOrNone(source)), facts);
}

void ApplicationInstall() {
    if (Preferences::Has("installed")) return;
    // Marked before sending, so a report that fails midway is not repeated.
    Preferences::SetInt("installed", 1);
    Send(Ondex::ApplicationInstall(), {}, false);
}

void UpdateUserId(bool newUser) { Send(Ondex::ApplicationUpdateUserId(newUser)); }
void FullGameReset() { Send("client_metric", "full_game_reset"); }

std::string const& MatchId() { return RunState<LoggerState>().matchIdentifier; }
// Overwrites the stored text, so a reference obtained from MatchId shows the new id too.
std::string const& NewMatchId() { return RunState<LoggerState>().matchIdentifier = Guid::New(); }
int SecondsLeftInLastQuestion() { return RunState<LoggerState>().secondsLeftInLastQuestion; }
void SetSecondsLeftInLastQuestion(int seconds) { RunState<LoggerState>().secondsLeftInLastQuestion = seconds; }
bool UnitTestMode() { return RunState<LoggerState>().unitTestMode; }
void SetUnitTestMode(bool on) { RunState<LoggerState>().unitTestMode = on; }
}
