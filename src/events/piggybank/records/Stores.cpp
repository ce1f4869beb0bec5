/*
 * Instantiates the reference stores for the three piggy bank records here.
 */
#include "data/refdata/StoreSource.h"
#include "events/piggybank/records/PiggyBank.h"

template class ReferenceStore<Model::PiggyBank>;
template class ReferenceStore<Model::PiggyBankSources>;
template class ReferenceStore<Model::PiggyBankStorage>;
