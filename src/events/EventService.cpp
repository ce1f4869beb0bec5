/*
 * Holds the live events of the game and answers which of them are active, upcoming, ended or
 * fitting for a stage or point type. Initialize builds the events from the reference data and must
 * come before the queries. CheckForEventChanges then compares the active events with those it saw
 * last and tells the rest of the game about a difference. Some queries work out the active events
 * afresh, while others read the list that this check left behind. Granting points also goes
 * through here, so that leaderboards and listeners hear of it.
 */
#include "events/EventService.h"

#include "app/Quizora.h"
#include "core/collections/ListExtensions.h"
#include "core/flow/EventManager.h"
#include "core/flow/keys/LiveEventKeys.h"
#include "core/time/QzoSystemTime.h"
#include "data/settings/ABTests.h"
#include "data/settings/SettingsStore.h"
#include "engine/frame/RunState.h"
#include "events/guests/ExpertEventHelper.h"
#include "events/guests/ExpertEventLeaderboardService.h"
#include "events/progress/PlayerEventProgressStore.h"
#include "events/streaks/firststeps/EarlyEngagementEvents.h"
#include "events/tugofwar/TugOfWar.h"
#include "lobby/tutorial/FtueEventScheduler.h"
#include "services/bundles/AssetBundleManager.h"
#include "services/bundles/TempAssetBundle.h"

namespace EventService {
namespace {

using ListExtensions::Filter;
using ListExtensions::Find;
using ListExtensions::OrderedBy;
using Model::Settings;

// The lists share the same event objects, so a change made through one shows in all. lastActive is
// what CheckForEventChanges found last, which can lag behind the clock until it runs again.
struct EventRegistry {
    LiveEvents all; // the collection events, then the dynamic ones
    CollectionEvents collection;
    DynamicEvents dynamic;
    LiveEvents lastActive;
};

EventRegistry& Known() { return RunState<EventRegistry>(); }

// Generic, because the same tests are applied to lists of plain, collection and dynamic events.
constexpr auto isActive = [](auto const& event) { return event->IsActive(); };
constexpr auto endOf = [](auto const& event) { return event->EndTime(); };

TimeSpan Minutes(std::string_view setting) { return std::chrono::minutes(SettingsStore::GetInt(setting)); }

template <class Events> std::vector<std::string> KeysOf(Events const& events) {
    return ListExtensions::Map(events, [](auto const& event) { return event->Reference(); });
}

template <class Events> auto Named(Events const& events, std::string_view reference) {
    return Find(events, [&](auto const& event) { return event->Reference() == reference; });
}

template <class Events, class Type> Events OfType(Events const& events, Type type) {
    return Filter(events, [&](auto const& event) { return event->Type() == type; });
}

// An active event wins, and among several the first in the list. Only if none is active does the
// latest end decide. Of events that ended on Monday and Wednesday, the one from Wednesday is
// taken.
template <class Events> auto MostRecent(Events const& events) {
    auto const active = Find(events, isActive);
    return active ? active : ListExtensions::MaxItem(events, endOf);
}

LiveEvents AtMost(LiveEvents events, std::string_view setting) {
    // A negative setting counts as 0. The smaller number is used, so resize only ever cuts: five
    // events with a limit of 3 leave three, two events stay two.
    events.resize(std::min<std::size_t>(events.size(), std::max(SettingsStore::GetInt(setting), 0)));
    return events;
}

}

void Initialize() {
    AssetBundles::AssetBundleManager::Initialize();
    auto& known = Known();
    known.collection = ListExtensions::Map(CollectionEventStore::All(),
                                           [](auto const& row) { return std::make_shared<LiveCollectionEvent>(row); });
    known.dynamic = ListExtensions::Map(DynamicEventStore::All(),
                                        [](auto const& row) { return std::make_shared<LiveDynamicEvent>(row); });
    // Collection events go first. Where a search takes the first match, as in GetEvent or
    // MostRecent, they therefore come before dynamic ones.
    known.all.assign(known.collection.begin(), known.collection.end());
    known.all.insert(known.all.end(), known.dynamic.begin(), known.dynamic.end());
    EarlyEngagementEvents::SetupDynamicEventsIfNeeded(known.dynamic);
    PerformSetupForEvents();
}

void PerformSetupForEvents(Callback onComplete) {
    FtueEventScheduler::Update();
    // The readiness check is handed over as a callback and may run later than this call, which is
    // why it must cope with having no player.
    TempAssetBundle::UpdateState(CheckContentReadinessForEvents);
    // Goes through a copy, so the loop holds even if preparing content leads to a change of the
    // list. Each event gets the same onComplete, so it must bear being called more than once.
    for (auto const& event : LiveEvents(Known().all)) event->PrepareContent(onComplete);
}

void CheckContentReadinessForEvents() {
    // A download may end while no player is loaded; the next one's events are set up anew.
    if (!Quizora::User) return;
    for (auto const& event : Known().all) event->UpdateContentReadiness();
}

void PerformContentUnload() {
    for (auto const& event : Known().all) event->UnloadContent();
}

void CheckForEventChanges() {
    LiveEvents const current = GetActiveEvents();
    // The new list is stored before anything is triggered, so listeners that ask for active keys
    // already get the new state.
    LiveEvents const before = std::exchange(Known().lastActive, current);
    LiveEvents const started =
        Filter(current, [&](auto const& event) { return !ListExtensions::Contains(before, event); });
    // Nothing started and the same number means the same events. If A and B were active and now
    // only B is, nothing started, but 1 differs from 2 and the change is still announced.
    if (started.empty() && current.size() == before.size()) return;
    if (!started.empty()) EventManager::Trigger(EventKeys::ActiveEventsStarted, started);
    EventManager::Trigger(EventKeys::ActiveEventsChanged);
    EventManager::Trigger(EventKeys::DisplayActiveEventsChanged);
}

void CallEventSpecificUpdateLogic() {
    // Only events seen by the last CheckForEventChanges are updated. The copy keeps the loop and
    // its events intact if an update changes the active list.
    for (auto const& event : LiveEvents(Known().lastActive))
        if (auto const update = event->Kind().Update) update(*event);
}

LiveEvents const& GetAllEvents() { return Known().all; }
LiveEvents GetActiveEvents() { return OrderedBy(Filter(Known().all, isActive), endOf); }

LiveEvents GetUpcomingEvents() {
    // The look-ahead is counted in minutes from now. The list is sorted before it is cut, so the
    // limit applies to the order by start.
    DateTime const cutoff = QzoSystemTime::Now() + Minutes(Settings::UPCOMING_EVENTS_MAX_MINS_IN_FUTURE_TO_SHOW);
    auto const upcoming = Filter(Known().all, [&](auto const& event) {
        return event->ShowInUpcoming() && event->StartTime() < cutoff && event->PlayerWillBeEligibleFor();
    });
    return AtMost(OrderedBy(upcoming, [](auto const& event) { return event->StartTime(); }),
                  Settings::MAX_UPCOMING_EVENTS_TO_SHOW);
}

LiveEvents GetRecentlyEndedEvents() {
    DateTime const cutoff = QzoSystemTime::Now() - Minutes(Settings::ENDED_EVENTS_MAX_MINS_IN_PAST_TO_SHOW);
    auto const ended = Filter(Known().all, [&](auto const& event) {
        // The event must have ended within the window and the player must have been eligible;
        // others are not shown, even if their row asks for it.
        return event->ShowInRecentlyEnded() && event->EndTime() > cutoff && event->EndedAndPlayerWasEligibleFor();
    });
    return AtMost(OrderedBy(ended, endOf), Settings::MAX_ENDED_EVENTS_TO_SHOW);
}

LiveEvents GetAllFTUEEvents() {
    return Filter(Known().all, [](auto const& event) { return event->IsFTUEEvent(); });
}

LiveEvents GetAllActiveFTUEEvents() { return Filter(GetAllFTUEEvents(), isActive); }
CollectionEvents GetActiveCollectionEvents() { return Filter(Known().collection, isActive); }

CollectionEvents GetAllActiveCampaignCollectionEvents() {
    return Filter(GetActiveCollectionEvents(), [](auto const& event) {
        // A kind without this rule takes points for as long as it is active. An expedition on
        // which nobody can set out any more is still active but drops out here, so new matches no
        // longer count for it.
        auto const takesPoints = event->Kind().TakesPoints;
        return event->AffectsAllCampaignStages() && (!takesPoints || takesPoints(*event));
    });
}

CollectionEvents GetAllActiveCampaignCollectionEventsOfType(Model::CollectionEvent::Types type) {
    return OfType(GetAllActiveCampaignCollectionEvents(), type);
}

DynamicEvents GetActiveDynamicEvents() { return Filter(Known().dynamic, isActive); }

DynamicEvents GetConcurrentDynamicEvents(std::optional<Model::DynamicEvent::Types> type) {
    // With a type, events are compared only with others of that type; without one, with all
    // dynamic events.
    DynamicEvents const all = type ? OfType(Known().dynamic, *type) : Known().dynamic;
    auto const overlapsAnother = [&](auto const& one) {
        // An event is not compared with itself, as that would make each one count as overlapping.
        // Of a pair that overlaps, both end up in the result.
        return std::ranges::any_of(all, [&](auto const& other) { return other != one && one->IsOverlapping(*other); });
    };
    return OrderedBy(Filter(all, overlapsAnother), endOf);
}

std::vector<std::pair<ExpertStore::Row, std::shared_ptr<LiveCollectionEvent>>> GetActiveLimitedTimeExperts() {
    std::vector<std::pair<ExpertStore::Row, std::shared_ptr<LiveCollectionEvent>>> guests;
    for (auto const& event : GetActiveCollectionEvents())
        if (auto const expert = ExpertEventHelper::GetExpert(*event)) guests.emplace_back(expert, event);
    return guests;
}

std::vector<std::string> GetAllEventKeys() { return KeysOf(Known().all); }
std::vector<std::string> GetAllActiveEventKeys() { return KeysOf(GetActiveEvents()); }

std::vector<std::string> GetAllExpertEventKeys() {
    return KeysOf(OfType(Known().collection, Model::CollectionEvent::Types::Expert));
}

std::vector<std::string> GetAllActiveCollectionEventKeys() {
    // Reads the list of the last check, unlike GetAllActiveEventKeys, which filters anew. Just
    // after an event begins the two can differ until CheckForEventChanges runs.
    return KeysOf(Filter(Known().lastActive, [](auto const& event) { return event->AsCollectionEvent() != nullptr; }));
}

std::vector<std::string> GetAllActiveDynamicEventKeys() {
    return KeysOf(Filter(Known().lastActive, [](auto const& event) { return event->AsDynamicEvent() != nullptr; }));
}

std::shared_ptr<IEvent> GetActiveEventByFeatureReference(std::string_view featureReference) {
    // Also bound to the last check. Events without a feature are skipped before their reference is
    // compared.
    return Find(Known().lastActive, [&](auto const& event) {
        auto const feature = event->Feature();
        return feature && feature->Reference == featureReference;
    });
}

std::shared_ptr<IEvent> GetEvent(std::string_view reference) { return Named(Known().all, reference); }

std::shared_ptr<LiveCollectionEvent> GetCollectionEvent(std::string_view reference) {
    return Named(Known().collection, reference);
}

std::shared_ptr<LiveDynamicEvent> GetDynamicEvent(std::string_view reference) {
    return Named(Known().dynamic, reference);
}

std::shared_ptr<LiveDynamicEvent> GetActiveDynamicEventOfType(Model::DynamicEvent::Types type) {
    return Find(Known().dynamic, [&](auto const& event) { return event->Type() == type && event->IsActive(); });
}

std::shared_ptr<IEvent> GetMostRecentEvent(LiveEvents const& events) { return MostRecent(events); }

std::shared_ptr<IEvent> GetStageRelatedEvent(Model::Stage const& stage) {
    // An active event for the stage is preferred; otherwise the one with the latest end stands in.
    return MostRecent(Filter(Known().all, [&](auto const& event) { return event->AppliesToStage(stage); }));
}

std::shared_ptr<LiveCollectionEvent> GetMostRecentEventWithPointType(std::string_view itemReference) {
    return MostRecent(Filter(Known().collection,
                             [&](auto const& event) { return event->CollectionPointReference() == itemReference; }));
}

std::shared_ptr<LiveDynamicEvent> GetMostRecentDynamicEventOfType(Model::DynamicEvent::Types type) {
    return MostRecent(OfType(Known().dynamic, type));
}

void GetActiveEventLeaderboards(std::vector<LeaderboardService::Leaderboard>& boards) {
    // Adds to the boards already in the list. Events without tug-of-war boards are skipped, the
    // same condition that lets that kind run.
    for (auto const& event : GetActiveCollectionEvents())
        if (event->Row().TugOfWarBoards) TugOfWar::GetSendableLeaderboards(boards, *event);
}

bool IsCollecting(std::string_view itemReference) {
    auto const event = GetMostRecentEventWithPointType(itemReference);
    // The most recent event may be over, so finding one is not enough.
    return event && event->IsActive();
}

int GrantCollectionPoints(Model::User& user, std::string_view itemReference, int quantity, bool activeEventsOnly) {
    auto event = GetMostRecentEventWithPointType(itemReference);
    // If no event collects this item, the points go to the first active campaign event that still
    // takes points. An event found by its item is kept even when it has ended.
    if (auto const running = GetAllActiveCampaignCollectionEvents(); !event && !running.empty())
        event = running.front();
    // Without activeEventsOnly, points can still go to an event that is over.
    if (!event || (activeEventsOnly && !event->IsActive())) return 0;
    return GrantCollectionPoints(user, *event, quantity);
}

int GrantCollectionPoints(Model::User&, LiveCollectionEvent& event, int quantity, Callback onPosted) {
    // Read before the grant, because the caller gets the old progress: with 40 points and 10
    // granted, this returns 40 while the event stands at 50.
    int const before = event.Progress()->Progress;
    event.GrantPoints(quantity);
    if (event.Type() == Model::CollectionEvent::Types::Expert)
        ExpertEventLeaderboardService::ReportPoints(event.Reference(), quantity, std::move(onPosted));
    // Comes after the grant, so listeners read the new progress.
    EventManager::Trigger(EventKeys::CollectionEventProgressGranted);
    return before;
}

void AddGamesPlayedRewardedAdProgress(LiveCollectionEvent& event, int games) {
    event.Progress()->AddGamesPlayedRewardedAdProgress(games);
}

bool EligibleToShowEventEndingSoonNotification(IEvent const& event) {
    // Short events are left out, and one exactly as long as the minimum counts as short.
    if (event.Duration() <= Minutes(Settings::EVENT_ENDING_MODAL_MIN_EVENT_TIME_MINS) || !event.IsActive())
        return false;
    // A duel or an expedition may still run out when nothing new can begin.
    TimeSpan const left = event.UserFacingTimeRemaining();
    // Both ends are exclusive: with a trigger of 60 minutes, 59 minutes left qualify, 60 do not,
    // and neither does 0.
    return left > TimeSpan::zero() && left < Minutes(Settings::EVENT_ENDING_MODAL_TRIGGER_TIME_MINS);
}

bool EligibleToShowEventEndingSoonModal(IEvent const& event) {
    if (!ABTests::IsActive(ABTests::EVENT_ENDING_MODALS) || !EligibleToShowEventEndingSoonNotification(event))
        return false;
    auto const progress = event.Progress();
    // The modal appears only if it was not marked as seen, and not soon after a visit to the
    // event's page. With a cooldown of 30 minutes, a visit at 12:00 holds it back until after
    // 12:30.
    return !progress->EndingSoonModalSeen &&
           QzoSystemTime::Now() >
               progress->EventPageLastViewedTime() + Minutes(Settings::EVENT_ENDING_MODAL_COOLDOWN_MINS);
}

void EventEndingSoonModalRecordShown(IEvent const& event) {
    // Players outside the test get no mark, matching the modal, which is never offered to them.
    if (ABTests::IsActive(ABTests::EVENT_ENDING_MODALS)) event.Progress()->SetEndingSoonModalSeen();
}

}
