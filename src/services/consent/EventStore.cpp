/*
 * Holds a list of encrypted events in memory and mirrors it in one preferences text, so each
 * change to the list is written out at once. TransmitAll posts each event on its own, and an event
 * is taken off after its request succeeded; a failed one stays for the next call.
 */
#include "services/consent/EventStore.h"

#include "core/texts/StringExtensions.h"
#include "core/web/WebPage.h"
#include "engine/services/Log.h"
#include "engine/services/Preferences.h"

namespace Krev {

static constexpr std::string_view separator = "|?";

EventStore::EventStore(std::string key, std::string name)
    : prefsKey(std::move(key))
    , requests(std::move(name)) {
    std::string const stored = Preferences::GetText(prefsKey);
    // SaveToPrefs puts the separator after each envelope, the last one too, so the split can end
    // in an empty piece, which is skipped.
    for (auto const envelope : StringExtensions::Split(stored, separator))
        if (!envelope.empty()) events.emplace_back(envelope);
}

void EventStore::Add(std::string const& envelope) {
    constexpr std::size_t mostKept = 200;
    // With 200 kept, the oldest makes room for the new one.
    if (events.size() >= mostKept) events.erase(events.begin());
    events.push_back(envelope);
    SaveToPrefs();
}

void EventStore::Remove(std::string const& envelope) {
    auto const first = std::ranges::find(events, envelope);
    if (first == events.end()) return;
    events.erase(first);
    SaveToPrefs();
}

void EventStore::Clear() {
    events.clear();
    SaveToPrefs();
}

void EventStore::SaveToPrefs() const {
    std::string text;
    for (auto const& envelope : events) text.append(envelope).append(separator);
    Preferences::SetText(prefsKey, text);
    Preferences::Save();
}

void EventStore::TransmitAll() {
    if (endpoint.empty()) return;
    for (auto const& envelope : events)
        if (underWay.insert(envelope).second) Transmit(envelope);
}

void EventStore::Transmit(std::string const& envelope) {
    Http::Send({.Method = "POST",
                .Address = endpoint,
                .Headers = {{"Content-Type", "application/json"}},
                .Body = envelope,
                .TimeoutSeconds = 30},
               [this, envelope](HttpResponse const& answer) {
                   // Comes before the check of the answer, so that a failed envelope can go out
                   // again with the next TransmitAll.
                   underWay.erase(envelope);
                   HttpResponse const response = WebPage::AsFailure(answer);
                   if (!response.Succeeded()) return Log::Warning(requests + " error: " + response.Error);
                   Remove(envelope);
               });
}

}
