/*
 * Instantiates the reference stores for the special shop event, its bonuses and segments.
 */
#include "data/refdata/StoreSource.h"
#include "events/specialshop/records/SpecialShopEvent.h"

template class ReferenceStore<Model::SpecialShopEvent>;
template class ReferenceStore<Model::SpecialShopEventBonus>;
template class ReferenceStore<Model::SpecialShopEventSegment>;
