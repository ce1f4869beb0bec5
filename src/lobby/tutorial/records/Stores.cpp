/*
 * Instantiates the store of tutorial steps in this one place.
 */
#include "data/refdata/StoreSource.h"
#include "lobby/tutorial/records/FTUE.h"

template class ReferenceStore<Model::FTUE>;
