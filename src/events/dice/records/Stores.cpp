/*
 * Explicitly instantiates the two reference stores behind dice events.
 */
#include "data/refdata/StoreSource.h"
#include "events/dice/records/DiceEvent.h"

template class ReferenceStore<Model::DiceEvent>;
template class ReferenceStore<Model::DiceEventSources>;
