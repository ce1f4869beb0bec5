/*
 * Builds the analytics records for collection events: entering one, seeing its completion dialog
 * and earning points through an ad. They share the event's reference and class as a base, and each
 * adds its own details.
 */
#include "events/collection/CollectionEventReports.h"

#include "app/Quizora.h"
#include "events/collection/CollectionEventRewardSegmentHelper.h"
#include "player/User.h"
#include "services/analytics/QuizoraLogger.h"

namespace QuizoraLogger {

static EventData FactsOf(IEvent const& event) {
    return EventData().SetEventReference(event.GetLoggingReference()).SetEventClass(event.GetLoggingClass());
}

void CollectionEventEnter(LiveCollectionEvent const& event, LiveCollectionEvent::ApplyPointsResultData const& result,
                          std::string const& location) {
    // Cycles count from 0 in the game but from 1 in the records, so cycle 0 is sent as 1. Both
    // records below start from a copy of this.
    EventData const place =
        FactsOf(event).SetTier(result.Bucket).SetRewardTier(result.RewardTier).SetTime(result.FinalCycle + 1);
    UIEvent(event.Type() == LiveCollectionEvent::Types::ThemedRoom ? "themed_event_enter" : "collection_event_enter",
            EventData(place).SetPointsEarned(result.FinalPts).SetQuantity(result.PtsToNextTier).SetLocation(location));
    // Entering without new points is recorded as a visit only, with no transaction.
    if (result.PtsAdded < 1) return;
    auto const segment = CollectionEventRewardSegmentHelper::GetEventRewardSegmentForCurrentPlayerSegment(event);
    TransactionData const data("event_add_pts", event.GetLoggingReference(),
                               EventData(place).SetSegment(segment ? segment->Reference : "unknown"));
    Transaction(event.CollectionPointReference(), -result.PtsAdded, result.PtsAdded, data);
}

void CollectionEventCompletedModalAppear(LiveCollectionEvent const& event) {
    UIEvent("event_complete_modal_appear", FactsOf(event).SetTime(event.Progress()->CurrentTierLoop + 1));
}

// Records the ad's reward itself, then returns separate data under another name for the caller to
// use when the points are added.
TransactionData CollectionEventAdWatched(LiveCollectionEvent const& event, int points) {
    std::string const& item = event.CollectionPointReference();
    Transaction(item, points, Quizora::User->ItemCount(item),
                TransactionData("ads_reward_receive", "rewarded_ads",
                                FactsOf(event).SetItem(item).SetLocation("rewarded_ads")));
    return TransactionData("event_add_pts", "rewarded_ads", FactsOf(event));
}

}
