/*
 * Explicitly instantiates the store template for the feature records.
 */
#include "data/refdata/StoreSource.h"
#include "lobby/features/records/Feature.h"

template class ReferenceStore<Model::Feature>;
