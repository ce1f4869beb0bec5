// The player's first events: for some hours each, the matches he plays or wins carry him up a ladder of rewards. The
// tutorial's scheduler starts them one after another.
#pragma once
#include "events/EventFwd.h"
#include "events/streaks/firststeps/EarlyEngagementEventLadder.h"
#include "events/streaks/firststeps/EarlyEngagementEventReminderModalData.h"
#include "rewards/GrantedRewards.h"

namespace Model {
class User;
}

namespace EarlyEngagementEvents {

// By the index of their tier.
using GrantedTiers = std::map<int, GrantedRewards>;

// Each lasts as long as its own row says. Runs when the events are made, before any of them can start.
void SetupDynamicEventsIfNeeded(DynamicEvents const& events);

// The player begins the event that runs now. What he reached in the one before is paid first.
void CreateNewProgressIfNeeded();

// On the ladder of that event; none when the player never began it, or has begun another one since.
std::optional<EarlyEngagementEventLadder> LadderOf(IEvent const& event);

// Pays every tier that was reached and not yet paid.
GrantedTiers GrantTierRewards(IEvent const& event, Model::User& user);

// On the way to the next reward, once after each load of the player's data, and not more often than every other day.
// Taking it counts as seeing it.
bool ShouldShowReminder();
EarlyEngagementEventReminderModalData TakeReminder(Callback onComplete);

}
