/*
 * Instantiates the store of ad placements in full, once for the program.
 */
#include "data/refdata/StoreSource.h"

#include "services/ads/records/AdPlacement.h"

template class ReferenceStore<Model::AdPlacement>;
