/*
 * Explicitly instantiates the three reference stores of the language records, once for the whole
 * program.
 */
#include "data/refdata/StoreSource.h"

#include "services/language/records/LocaleSettings.h"
#include "services/language/records/Translation.h"

template class ReferenceStore<Model::LangSettings>;
template class ReferenceStore<Model::RegionSettings>;
template class ReferenceStore<Model::Translation>;
