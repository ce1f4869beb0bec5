#include "data/refdata/StoreSource.h"
#include "lobby/stages/records/Level.h"

template class ReferenceStore<Model::Level>;
