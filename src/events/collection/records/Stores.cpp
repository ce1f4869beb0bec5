/*
 * Explicitly instantiates the reference store template for the four record types of collection
 * events, with StoreSource.h included for the purpose.
 */
#include "data/refdata/StoreSource.h"
#include "events/collection/records/CollectionEvent.h"
#include "events/collection/records/CollectionRewards.h"
#include "events/collection/records/ExpertEventLeaderboard.h"

template class ReferenceStore<Model::CollectionEvent>;
template class ReferenceStore<Model::CollectionEventRewardSegment>;
template class ReferenceStore<Model::ExpertEventLeaderboard>;
template class ReferenceStore<Model::ExpertEventLeaderboardRewardTier>;
