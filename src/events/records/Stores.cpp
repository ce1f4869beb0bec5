/*
 * Instantiates the reference stores of three event records, so that their member code is generated
 * here.
 */
#include "data/refdata/StoreSource.h"
#include "events/records/DynamicCriteria.h"
#include "events/records/DynamicEvent.h"
#include "events/records/EventInfoData.h"

template class ReferenceStore<Model::DynamicCriteria>;
template class ReferenceStore<Model::DynamicEvent>;
template class ReferenceStore<Model::EventInfoData>;
