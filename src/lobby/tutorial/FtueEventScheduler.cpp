#include "lobby/tutorial/FtueEventScheduler.h"

#include "core/time/DateTimeJson.h"
#include "core/time/QzoSystemTime.h"
#include "data/local/PlayerDataDictionary.h"

namespace {

constexpr char const* ALL_COMPLETE_EVENT_MARKER = "all_complete";

std::shared_ptr<PlayerDataDictionary<DateTime>> eventStartDates;

}

void FtueEventScheduler::Load(bool force) {
    if (eventStartDates && !force) return;
    eventStartDates = PlayerDataDictionary<DateTime>::ReadOrCreate("started_events");
}

void FtueEventScheduler::Unload() { eventStartDates = nullptr; }

// What was reset stands at the start of year 1.
bool FtueEventScheduler::IsAllComplete() {
    auto const* completed = eventStartDates ? eventStartDates->TryGetValue(ALL_COMPLETE_EVENT_MARKER) : nullptr;
    return completed && *completed > DateTime() + 24h;
}

void FtueEventScheduler::CompleteAllFTUEEvents() {
    eventStartDates->Set(ALL_COMPLETE_EVENT_MARKER, QzoSystemTime::Now());
    eventStartDates->Write();
}
