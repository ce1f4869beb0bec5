/*
 * Explicitly instantiates ReferenceStore for the five experdition record types, so that their
 * member code is generated in this translation unit.
 */
#include "data/refdata/StoreSource.h"
#include "events/experditions/records/Experdition.h"

template class ReferenceStore<Model::Experdition>;
template class ReferenceStore<Model::ExperditionEvent>;
template class ReferenceStore<Model::ExperditionMission>;
template class ReferenceStore<Model::ExperditionMissionCategory>;
template class ReferenceStore<Model::ExperditionMissionReward>;
