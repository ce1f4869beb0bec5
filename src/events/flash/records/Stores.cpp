/*
 * Holds the explicit instantiations of the two bonus tables' stores.
 */
#include "data/refdata/StoreSource.h"
#include "events/flash/records/FlashEventBonus.h"

template class ReferenceStore<Model::FlashEventSoftCurrencyBonus>;
template class ReferenceStore<Model::FlashEventXpBonus>;
