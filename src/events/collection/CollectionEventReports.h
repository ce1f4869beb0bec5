// What is reported from the page of a collection event.
#pragma once
#include "events/collection/LiveCollectionEvent.h"
#include "rewards/TransactionData.h"

namespace QuizoraLogger {

// The visit, and the points that it took out of the wallet.
void CollectionEventEnter(LiveCollectionEvent const& event, LiveCollectionEvent::ApplyPointsResultData const& result,
                          std::string const& location);
void CollectionEventCompletedModalAppear(LiveCollectionEvent const& event);
// Answers what the points of the ad are to be granted with.
TransactionData CollectionEventAdWatched(LiveCollectionEvent const& event, int points);

}
