// All live events that the game knows, and which of them run. Once a second it looks whether that has changed, and says
// so on the bus.
#pragma once
#include "events/EventFwd.h"
#include "events/LiveDynamicEvent.h"
#include "events/collection/LiveCollectionEvent.h"

namespace LeaderboardService {
struct Leaderboard;
}
namespace Model {
struct Expert;
}

namespace EventService {

// Makes the events anew from their rows, whenever the player's data has loaded.
void Initialize();
// Fetches the art of what runs or starts soon; `onComplete` runs for each event that had some to fetch.
void PerformSetupForEvents(Callback onComplete = {});
void CheckContentReadinessForEvents();
void PerformContentUnload();
// These two run once a second.
void CheckForEventChanges();
void CallEventSpecificUpdateLogic();

// Lists. Active ones: soonest end first. Upcoming ones: soonest start first. Ended ones: earliest end first.
LiveEvents const& GetAllEvents();
LiveEvents GetActiveEvents();
LiveEvents GetUpcomingEvents();
LiveEvents GetRecentlyEndedEvents();
LiveEvents GetAllFTUEEvents();
LiveEvents GetAllActiveFTUEEvents();
CollectionEvents GetActiveCollectionEvents();
CollectionEvents GetAllActiveCampaignCollectionEvents();
CollectionEvents GetAllActiveCampaignCollectionEventsOfType(Model::CollectionEvent::Types type);
DynamicEvents GetActiveDynamicEvents();
// Those that overlap another one, soonest end first.
DynamicEvents GetConcurrentDynamicEvents(std::optional<Model::DynamicEvent::Types> type = std::nullopt);

std::vector<std::string> GetAllEventKeys();
std::vector<std::string> GetAllActiveEventKeys();
std::vector<std::string> GetAllExpertEventKeys();
// These three tell of the last check, not of this moment.
std::vector<std::string> GetAllActiveCollectionEventKeys();
std::vector<std::string> GetAllActiveDynamicEventKeys();
// The guests of the expert events that run.
std::vector<std::pair<std::shared_ptr<Model::Expert const>, std::shared_ptr<LiveCollectionEvent>>>
GetActiveLimitedTimeExperts();
std::shared_ptr<IEvent> GetActiveEventByFeatureReference(std::string_view featureReference);

// Single events; none when there is no such one. The most recent is one that runs, or else the one that ends last.
std::shared_ptr<IEvent> GetEvent(std::string_view reference);
std::shared_ptr<LiveCollectionEvent> GetCollectionEvent(std::string_view reference);
std::shared_ptr<LiveDynamicEvent> GetDynamicEvent(std::string_view reference);
std::shared_ptr<LiveDynamicEvent> GetActiveDynamicEventOfType(Model::DynamicEvent::Types type);
std::shared_ptr<IEvent> GetMostRecentEvent(LiveEvents const& events);
std::shared_ptr<IEvent> GetStageRelatedEvent(Model::Stage const& stage);
std::shared_ptr<LiveCollectionEvent> GetMostRecentEventWithPointType(std::string_view itemReference);
std::shared_ptr<LiveDynamicEvent> GetMostRecentDynamicEventOfType(Model::DynamicEvent::Types type);
// Adds the scoreboards of the events that run to those that are fetched.
void GetActiveEventLeaderboards(std::vector<LeaderboardService::Leaderboard>& boards);
// Whether the most recent event that collects this item runs.
bool IsCollecting(std::string_view itemReference);

// Both answer the event's points before the grant; the first one 0 when no event took them.
int GrantCollectionPoints(Model::User& user, std::string_view itemReference, int quantity, bool activeEventsOnly);
// `onPosted` runs when they have reached the event's ranking, if it has one.
int GrantCollectionPoints(Model::User& user, LiveCollectionEvent& event, int quantity, Callback onPosted = {});
void AddGamesPlayedRewardedAdProgress(LiveCollectionEvent& event, int games);

// A long event that nears its end gets a ribbon, and once a dialog.
bool EligibleToShowEventEndingSoonNotification(IEvent const& event);
bool EligibleToShowEventEndingSoonModal(IEvent const& event);
void EventEndingSoonModalRecordShown(IEvent const& event);

}
