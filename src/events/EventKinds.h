// What sets one kind of live event apart from the others. A new kind joins the game by a row in EventKinds.cpp; what
// its row leaves out works as for an event that has no rewards and no rules of its own.
#pragma once
#include "core/time/DateTime.h"
#include "events/collection/records/CollectionEvent.h"
#include "events/records/DynamicEvent.h"

class GrantedRewards;
class IDynamicEventSegment;
class IEvent;
namespace Model {
class User;
}

// What the button on an event's page does.
enum class ActionButtonActions { ShowHighestAffectedStage, RivalsEvent, GoToStore, None };

struct EventKind {
    // Rules.
    bool (*CanRun)(IEvent const&) = nullptr; // beyond what holds for all events
    void (*OnInitialize)(IEvent&) = nullptr; // once, when the player first finds it running
    void (*Update)(IEvent&) = nullptr;       // once a second while it runs
    DateTime (*UserFacingEndTime)(IEvent const&) = nullptr;
    bool (*TakesPoints)(IEvent const&) = nullptr; // those of new matches; without a rule, as long as it runs
    // Where the clock can finish it for the player: whether that still holds. The clock may have gone back.
    bool (*StaysFinished)(IEvent const&) = nullptr;
    IDynamicEventSegment const* Tiers = nullptr; // for kinds that move players up and down between events

    // Rewards. Without a rule of its own, the badge shows while there is something to claim.
    bool (*HasClaimableReward)(IEvent const&, Model::User const&) = nullptr;
    bool (*AreAllRewardsClaimed)(IEvent const&) = nullptr;
    bool (*ShouldShowNotificationBadge)(IEvent const&, Model::User const&) = nullptr;

    // Grants what the player reached and did not collect, once the event has ended; empty when nothing was left. Every
    // entry of the lobby asks each ended event, for a year, so what was paid must be marked as collected.
    GrantedRewards (*PayOnceEnded)(IEvent&, Model::User&) = nullptr;

    // Screens.
    std::string (*IconName)(IEvent const&) = nullptr; // in the event's art; without it "Icon"
    ActionButtonActions InfoAction = ActionButtonActions::None;
    bool (*OffersInfoAction)(IEvent const&) = nullptr;
    int DisplayPriority = 999;       // whose points are shown first
    std::string_view TickerBanner;   // key of its banner in the lobby's ticker; empty: it has none
    std::string_view TickerPriority; // its row of LobbyCarouselPriority
    std::string_view TickerTest;     // an A/B test that must be on for the banner
};

namespace EventKinds {

EventKind const& Of(Model::CollectionEvent::Types type);
EventKind const& Of(Model::DynamicEvent::Types type);

}
