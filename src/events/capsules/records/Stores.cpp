/*
 * Instantiates the reference stores of the capsule machine records in one place, so that a new
 * record type with a store needs its line here.
 */
#include "data/refdata/StoreSource.h"
#include "events/capsules/records/StageVedodovurMachine.h"
#include "events/capsules/records/VedodovurCost.h"
#include "events/capsules/records/VedodovurMachine.h"

template class ReferenceStore<Model::StageVedodovurMachine>;
template class ReferenceStore<Model::VedodovurBetTier>;
template class ReferenceStore<Model::VedodovurCost>;
template class ReferenceStore<Model::VedodovurMachine>;
template class ReferenceStore<Model::VedodovurMachineRewards>;
