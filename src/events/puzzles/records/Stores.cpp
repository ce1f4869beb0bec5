/*
 * Instantiates the stores of sets, puzzles and rows, here and nowhere else.
 */
#include "data/refdata/StoreSource.h"
#include "events/puzzles/records/SetLto.h"

template class ReferenceStore<Model::SetLto>;
template class ReferenceStore<Model::SetLtoPuzzle>;
template class ReferenceStore<Model::SetLtoRow>;
