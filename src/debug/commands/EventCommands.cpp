// Live events of every kind: when they run, and how far the player is in them.
#include "debug/commands/EventCommands.h"

#include "app/Quizora.h"
#include "data/settings/SettingsStore.h"
#include "debug/commands/CommandTables.h"
#include "events/capsules/records/VedodovurMachine.h"
#include "events/eventshop/ShopEventHelper.h"
#include "events/progress/PlayerEventProgressStore.h"
#include "events/rivals/PlayerRivalEventProgress.h"
#include "events/rivals/RivalEventHelper.h"
#include "events/specialshop/PlayerSpecialShopEvent.h"
#include "player/User.h"
#include "shop/ads/AdTracker.h"

namespace ConsoleCommands {
namespace {

// Nobody knows the dates in their names by heart: where there is no such event, the answer names those that it may be.
std::shared_ptr<IEvent> Existing(std::string const& reference) {
    // A known reference returns here. Callers may dereference the result at once, because this
    // function either returns an event or throws.
    if (auto event = EventService::GetEvent(reference)) return event;
    // Collects the near misses, each with a space in front, so that they can be joined straight
    // onto the words "but there are".
    std::string similar;
    // The match is a plain, case-sensitive substring search: asking for Rivals would list both
    // SpringRivals and RivalsMay, but not a key with rivals in small letters.
    for (auto const& key : EventService::GetAllEventKeys())
        if (key.find(reference) != key.npos) similar += " " + key;
    // With no near miss the message ends after the reference, so it does not trail off into an
    // empty list.
    throw KeyNotFound("There is no event " + reference + (similar.empty() ? "" : ", but there are" + similar));
}

// An unknown reference throws KeyNotFound in Existing before any progress is touched. The function
// is also the handler of EventPrintProgress, so changing its return type changes what that command
// answers.
std::shared_ptr<Model::PlayerEventProgress> ProgressIn(std::string const& reference) {
    return Existing(reference)->Progress();
}

// Both numbers are minutes, and the duration counts from the new start: 10 and 60 give an event
// that begins in 10 minutes and ends in 70. The player's progress stays as it is, unlike in
// EventStart.
void EventMoveStartTime(std::string const& reference, int minutesInFuture, int newDurationMins) {
    DateTime const start = QzoSystemTime::Now() + std::chrono::minutes(minutesInFuture);
    // Comes before the move because Existing throws for an unknown reference, so the command ends
    // with an error instead of a move that finds no row.
    EnableFeatureOf(*Existing(reference));
    MoveEvent(reference, start, start + std::chrono::minutes(newDurationMins));
}

// Null covers three cases: no such event, an event that is not dynamic, and a dynamic event whose
// row carries no RivalEventData. The rivals commands below use it as their filter and do nothing,
// or answer with an empty Json, when it gives null.
std::shared_ptr<LiveDynamicEvent> RivalsEvent(std::string const& reference) {
    auto const event = EventService::GetDynamicEvent(reference);
    return event && event->Row().RivalEventData ? event : nullptr;
}

// EventStart calls this for events of any kind and relies on the quiet return for those that are
// not rivals.
void RivalsResetProgress(std::string const& reference) {
    if (!RivalsEvent(reference)) return;
    auto const record = Model::PlayerRivalEventProgress::Instance();
    *record = {};
    // Must follow the wipe in the line above, which would otherwise clear what BeginEvent has just
    // set.
    record->BeginEvent(reference);
    // Saved before the scene is reloaded, so that the reload comes after the last change to the
    // record.
    record->Write();
    EventProgressReset(reference);
    DebugReloadScene();
}

// With the defaults of -1 and 48 the event began an hour ago and ends 47 hours from now, so it is
// already running when the command returns.
void EventStart(std::string const& reference, int eventStartInHoursFromNow, int newEventDurationHours) {
    auto const collection = EventService::GetCollectionEvent(reference);
    // A tug of war is not moved but copied by TOWFake, which takes minutes: 48 hours become 2880.
    // The requested start hour has no effect on this path.
    if (collection && collection->Type() == Model::CollectionEvent::Types::TugOfWar)
        return TOWFake(reference, newEventDurationHours * 60, 20);
    DateTime const start = QzoSystemTime::Now() + std::chrono::hours(eventStartInHoursFromNow);
    DateTime const end = start + std::chrono::hours(newEventDurationHours);
    // Runs before the move, so an unknown reference throws here while the event rows are still
    // unchanged.
    PrepareEventToForceStart(*Existing(reference));
    // The extra change reaches dynamic rows only. For rivals it sets the end of matchmaking to one
    // hour before the new end, which keeps it in step with the moved dates: an event that ends at
    // 18:00 matches players until 17:00.
    auto const event = MoveEvent(reference, start, end, [&](Model::DynamicEvent& row) {
        if (row.RivalEventData) row.RivalEventData->MatchmakingEndTime = end - 1h;
    });
    // Uses the event that MoveEvent looked up after EventService was initialized again, not the
    // one fetched before the move.
    auto const dynamic = event->AsDynamicEvent();
    // Asks the machines of a Vedodovur event to prepare their content now, since its start has
    // been forced.
    if (dynamic && dynamic->Type() == Model::DynamicEvent::Types::Vedodovur)
        for (auto const& machine : VedodovurMachineStore::All()) machine->PrepareContent();
    // Comes last because it reloads the scene for a rivals event, by which time the new dates are
    // in place. For other events it returns without a reload.
    RivalsResetProgress(reference);
}

// The ad that brings more points of a collection event; none when it has no such ad.
std::shared_ptr<Model::AdPlacement const> AdPlacementOf(std::string const& reference) {
    auto const event = EventService::GetCollectionEvent(reference);
    return event ? event->AdPlacement() : nullptr;
}

// Gives an empty Json when the reference is not a rivals event. State and team color are always in
// the answer otherwise, while the scores need an active rivalry.
Json RivalsPrintState(std::string const& reference) {
    auto const event = RivalsEvent(reference);
    if (!event) return {};
    auto state = Json::Object()
                     .Set("state", static_cast<int>(RivalEventHelper::GetState(*event)))
                     .Set("team_color", SettingsStore::GetInt(Model::Settings::RIVALS_EVENT_TEAM_COLOR));
    // Without a rivalry the keys "score" and "opponent" are left out rather than set to 0, so a
    // missing score can be told from a score of zero.
    if (auto const rivalry = RivalEventHelper::GetActiveRivalry(*event))
        state.Set("score", rivalry->PlayerScore).Set("opponent", rivalry->Opponent.CurrentScore);
    return state;
}

// A collection event counts as a shop event when its row has reward tiers; for anything else the
// command ends before it resets or reloads.
void ShopEventReset(std::string const& reference) {
    auto const event = EventService::GetCollectionEvent(reference);
    if (!event || event->Row().ShopEventRewardTiers.empty()) return;
    // Takes no reference, so the check above is what keeps this reset from running for a reference
    // that is no shop event.
    ShopEventHelper::DebugResetState();
    EventProgressReset(reference);
    DebugReloadScene();
}

// Takes no reference: it reports the last recorded special shop event, and gives an empty Json
// when none was recorded.
Json SpecialShopEventInfo() {
    auto const player = PlayerSpecialShopEventStore::LastRecorded();
    if (!player) return {};
    return Json::Object()
        .Set("segment", player->LastSegment->Reference)
        .Set("percentage_pools", ToJson(player->Bonus()->PercentagePools));
}

}

// The caller need not know the kind of the event, as the same reference is tried in both stores. A
// reference found in neither changes no row, and the lookup at the end then decides what is
// returned.
std::shared_ptr<IEvent> MoveEvent(std::string const& reference, DateTime start, DateTime end,
                                  ChangeDynamicRow const& change) {
    // The parameter is auto because the two stores have different row types that share the names
    // StartTime and EndTime.
    auto const move = [&](auto& row) {
        row.StartTime = start;
        row.EndTime = end;
    };
    ChangeRow<CollectionEventStore>(reference, move);
    // The change runs after the move, so it sees the new times and may replace them. It is tested
    // first because the default is an empty std::function, and calling one throws.
    ChangeRow<DynamicEventStore>(reference, [&](Model::DynamicEvent& row) {
        move(row);
        if (change) change(row);
    });
    // EventService has to read the changed rows before the lookup below, or the caller would get
    // an event with its old times.
    EventService::Initialize();
    return EventService::GetEvent(reference);
}

// Works on collection events only; a dynamic event's reference gives false.
bool DuplicateCollectionEvent(std::string const& oldReference, std::string const& newReference, DateTime start,
                              DateTime end) {
    bool const copied = ChangeRow<CollectionEventStore>(oldReference, [&](Model::CollectionEvent& row) {
        row.Reference = newReference;
        row.StartTime = start;
        row.EndTime = end;
        // The copy drops the filters of its source, so they do not restrict it.
        row.EventSpecificFilters.clear();
    });
    // The service is initialized again only when there is a new row to pick up.
    if (copied) EventService::Initialize();
    return copied;
}

// An event without a feature needs nothing enabled, so a null feature is passed over.
void EnableFeatureOf(IEvent const& event) {
    if (auto const feature = event.Feature()) EnableFeature(feature->Reference, true);
}

// Leaves the dates alone: the caller moves the event itself, as EventStart does right afterwards.
void PrepareEventToForceStart(IEvent const& event) {
    EnableFeatureOf(event);
    EventProgressReset(event.Reference());
}

// The start becomes the default DateTime in both cases. Below 1 second the end does too, which
// leaves no time to run; with 30 the event lasts another 30 seconds. Since the start is moved back
// as well, an event that had not begun yet would run for those seconds.
void EventStop(std::string const& reference, int seconds) {
    MoveEvent(reference, DateTime(), seconds < 1 ? DateTime() : QzoSystemTime::Now() + std::chrono::seconds(seconds));
}

// Hands the progress its own event's reference as if the event were new. An unknown reference is
// ignored here, whereas Existing would throw.
void EventProgressReset(std::string const& reference) {
    if (auto const event = EventService::GetEvent(reference)) event->Progress()->SetNewEvent(reference);
}

// Points of a collection event go through EventService, which is given the user as well; other
// kinds take the amount straight into their progress. An unknown reference ends up in ProgressIn
// and throws KeyNotFound.
void EventAddProgress(std::string const& reference, int amount) {
    if (auto const event = EventService::GetCollectionEvent(reference))
        EventService::GrantCollectionPoints(*Quizora::User, *event, amount);
    else
        ProgressIn(reference)->AddProgress(amount);
}

// Puts the conditions that can keep an event from showing side by side: dates, content, tutorial
// and feature lock. The closing line break separates several reports printed in a row.
std::string EventInfo(IEvent const& event) {
    return Json::Object()
               .Set("event", event.Reference())
               .Set("start_time", ToJson(event.StartTime()))
               .Set("end_time", ToJson(event.EndTime()))
               .Set("active", event.IsActive())
               .Set("content_ready", event.ContentIsReady())
               .Set("suppressed_by_tutorial", event.SuppressedByFTUE())
               .Set("feature_locked", event.IsFeatureLocked())
               .Write(JsonStyle::Indented) +
           "\n";
}

ConsoleTable EventCommands() {
    // The array is static, so it is built on the first call and outlives the function. In each
    // entry the second string names the handler's parameters in their order, with a default after
    // the equals sign, so a handler and its string must change together.
    static ConsoleCommand const commands[]{
        {"EventPrintInfo", "reference", "Prints info about event",
         [](std::string const& reference) { return EventInfo(*Existing(reference)); }},
        {"DynamicEventLog", "eventReference", "Lists start and end dates for dynamic events",
         [](std::string const& eventReference) { return EventInfo(*Existing(eventReference)); }},
        {"EventPrintProgress", "reference", "Print Event Progress", ProgressIn},
        {"EventProgressReset", "reference", "Reset Event Progress", EventProgressReset},
        {"EventAddProgress", "reference amount", "Add Event Progress", EventAddProgress},
        {"EventMoveStartTime", "reference minutesInFuture newDurationMins",
         "Move the start time for an event to a specified amount of minutes in the future. Setting a new duration is "
         "also required.",
         EventMoveStartTime},
        {"EventStart", "reference eventStartInHoursFromNow=-1 newEventDurationHours=48",
         "Make an event start right away", EventStart},
        {"EventStop", "reference seconds=0", "Stop an event", EventStop},
        {"EventStopAll", "", "Stop all running events",
         [] {
             // Uses the default of 0 seconds. The loop goes over keys rather than event objects,
             // as each EventStop initializes EventService anew.
             for (auto const& reference : EventService::GetAllActiveEventKeys()) EventStop(reference);
         }},
        {"TargetBlasterAddProgress", "reference amount",
         "Add progress to the active target blaster event. This command just calls `EventAddProgress`, but it also "
         "applies the progress so that claimed rewards are also updated in the context of a target blaster event.",
         [](std::string const& reference, int amount) {
             // Goes to the progress directly for any kind of event, without GrantCollectionPoints.
             // The amount must be added before ApplyProgress, which would otherwise not take it
             // into account.
             ProgressIn(reference)->AddProgress(amount);
             ProgressIn(reference)->ApplyProgress();
         }},
        {"TargetBlasterPrintSettings", "", "Print all relevant target blaster settings and their values.",
         [] {
             using Model::Settings;
             auto settings = Json::Object();
             // The keys serve both for the lookup and as names in the answer, so a further setting
             // needs only one more entry in this list.
             for (std::string_view const key :
                  {Settings::TARGET_BLASTER_FINAL_TIER_COMPLETE_BEHAVIOUR, Settings::TARGET_BLASTER_RESET_TIER_ON_LOSS,
                   Settings::TARGET_BLASTER_RESET_REWARDS_ON_LOSS, Settings::TARGET_BLASTER_STREAK_SAVER_ENABLED})
                 settings.Set(key, SettingsStore::GetInt(key));
             return settings;
         }},

        {"EventAddAdProgress", "reference pointsEarned gamesPlayed", "Add Ad Collection Event Progress",
         [](std::string const& reference, int pointsEarned, int gamesPlayed) {
             // Points and games are two separate counts, and both amounts are added to what is
             // there already.
             ProgressIn(reference)->AddPointsRewardedAdProgress(pointsEarned);
             ProgressIn(reference)->AddGamesPlayedRewardedAdProgress(gamesPlayed);
         }},
        {"EventResetAdProgress", "reference", "Reset Ad Collection Event Progress",
         [](std::string const& reference) { ProgressIn(reference)->ResetRewardedAdOfferProgress(); }},
        {"EventSetAdViews", "reference periodViews dailyViews weeklyViews", "Set Collection Event Ad Views",
         [](std::string const& reference, int periodViews, int dailyViews, int weeklyViews) {
             // An event that is missing, is no collection event or has no such ad ends the command
             // without a message.
             auto const placement = AdPlacementOf(reference);
             if (!placement) return;
             Model::AdTracker::RecordAdWatched(*placement); // counts only hold in the windows that a watch begins
             // Must come second, so that the given numbers replace what the recorded watch has
             // counted instead of being raised by it.
             Model::AdTracker::SetAdViews(placement->Reference, periodViews, dailyViews, weeklyViews);
         }},
        {"EventResetAdViews", "reference", "Reset Ad Views for Event",
         [](std::string const& reference) {
             if (auto const placement = AdPlacementOf(reference))
                 Model::AdTracker::ResetAdsWatchedForPlacement(*placement);
         }},
        {"EventRewardedAdProgress", "reference", "Log Collection Event Rewarded Ad Progress",
         [](std::string const& reference) {
             auto const placement = AdPlacementOf(reference);
             // The answer is empty when the event has no such ad.
             return placement ? Model::AdTracker::DebugPrint(placement->Reference) : "";
         }},

        {"RivalsResetProgress", "reference",
         "Reset progress for the rivals event of a given reference (reloads the scene).", RivalsResetProgress},
        {"RivalsAddProgress", "reference progress", "Add progress to the rivals event of a given reference.",
         [](std::string const& reference, int progress) {
             // A reference that is no rivals event is ignored without an error.
             if (auto const event = RivalsEvent(reference)) RivalEventHelper::RecordPlayerScore(*event, progress);
         }},
        {"RivalsPrintState", "reference", "Print some state info about the specified rivals event.", RivalsPrintState},

        {"ShopEventReset", "reference", "Reset progress and stock for the shop event. Reloads the scene.",
         ShopEventReset},
        {"PrintSpecialShopEventInfo", "", "Display Active Special Shop Event's segment and pool information",
         SpecialShopEventInfo},
    };
    return commands;
}

}
