/*
 * Explicitly instantiates ReferenceStore for each gift box record type listed here, so that this
 * translation unit emits the template's member definitions for them.
 */
#include "data/refdata/StoreSource.h"
#include "events/giftboxes/records/FreeGiftBox.h"
#include "events/giftboxes/records/GiftBox.h"

template class ReferenceStore<Model::GiftBox>;
template class ReferenceStore<Model::GiftBoxForcedDraw>;
template class ReferenceStore<Model::GiftBoxInitialFree>;
template class ReferenceStore<Model::GiftBoxItem>;
template class ReferenceStore<Model::GiftBoxStreakBonus>;
template class ReferenceStore<Model::GiftBoxTypeConstraints>;
template class ReferenceStore<Model::RandomCardRewardPools>;
