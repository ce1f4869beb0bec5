/*
 * Explicitly instantiates the reference store for each reward record declared in these headers, so
 * that the stores' member code is emitted in this translation unit.
 */
#include "data/refdata/StoreSource.h"
#include "rewards/records/AlternateReward.h"
#include "rewards/records/Item.h"
#include "rewards/records/ItemAmountMultiplier.h"
#include "rewards/records/RewardTrack.h"
#include "rewards/records/ScalableReward.h"

template class ReferenceStore<Model::AlternateReward>;
template class ReferenceStore<Model::Item>;
template class ReferenceStore<Model::ItemAmountMultiplier>;
template class ReferenceStore<Model::RewardTrack>;
template class ReferenceStore<Model::ScalableReward>;
