/*
 * Instantiates the whole store template for loading tips, in this unit.
 */
#include "app/records/LoadingTip.h"
#include "data/refdata/StoreSource.h"

template class ReferenceStore<Model::LoadingTip>;
