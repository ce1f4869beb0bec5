// Gem rushes: while one runs, every gem that the player spends brings him closer to prizes.
#pragma once
#include "events/streaks/gembash/PlayerGemBashEventProgress.h"
#include "rewards/GrantedRewards.h"

namespace Model {
class User;
}

namespace GemBashEvents {

// Lets the player take part in the event that runs. What he reached in the one before is paid first.
void UpdateEventTracking();

// Each time that gems leave the purse, whatever for.
void CountSpend(std::int64_t gems);

// In that event; none when the player doesn't take part, or takes part in another one by now.
std::optional<Model::PlayerGemBashEventProgress> ProgressIn(IEvent const& event);

// Empty unless the tier is reached and not yet claimed.
GrantedRewards GrantTierRewards(IEvent const& event, int tier, Model::User& user);
GrantedRewards GrantAllReached(IEvent const& event, Model::User& user);

}
