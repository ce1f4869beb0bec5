/*
 * Claims what the player had reached in an expired event of the BasicCollection type, and answers
 * with the event and the rewards of all its runs together.
 */
#include "events/collection/EndedEventRewards.h"

#include "events/collection/LiveCollectionEvent.h"
#include "events/collection/PlayerCollectionEventSegmentation.h"

std::optional<EndedEventRewards> EndedEventRewards::Claim(Model::User& user) {
    auto const tier = PlayerCollectionEventSegmentationStore::GetPlayerSegmentationForType(
        LiveCollectionEvent::Types::BasicCollection);
    if (!tier || !tier->CurEventIsExpired()) return std::nullopt;

    EndedEventRewards rewards{tier->CurEvent(), {}};
    LiveCollectionEvent& event = *rewards.Event;
    // Each turn claims one run of a repeating path.
    while (event.HasProgress() && event.HasReachedNextTier())
        rewards.Granted.Append(event.ApplyPointsForCycle(user).GrantedRewards);
    // An expired event without a reward answers the same as no expired event, so callers need no
    // check for empty rewards.
    if (rewards.Granted.IsEmpty()) return std::nullopt;
    return rewards;
}
