/*
 * Instantiates the base template of the three wheel stores in one translation unit.
 */
#include "data/refdata/StoreSource.h"
#include "events/spinners/records/HighlightedSpinner.h"

template class ReferenceStore<Model::HighlightedSpinner>;
template class ReferenceStore<Model::HighlightedSpinnerRewards>;
template class ReferenceStore<Model::HighlightedSpinnerTicketSource>;
