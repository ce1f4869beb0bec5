/*
 * Explicitly instantiates the reference stores for the three event records and for the segments
 * that gift box streak events refer to.
 */
#include "data/refdata/StoreSource.h"
#include "events/streaks/records/EarlyEngagementEvent.h"
#include "events/streaks/records/GemBashEvent.h"
#include "events/streaks/records/GiftBoxStreakEvent.h"

template class ReferenceStore<Model::EarlyEngagementEvent>;
template class ReferenceStore<Model::GemBashEvent>;
template class ReferenceStore<Model::GiftBoxStreakEvent>;
template class ReferenceStore<Model::GiftBoxStreakEventSegment>;
