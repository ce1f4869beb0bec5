/*
 * Instantiates the reference stores of bingo events and goals explicitly.
 */
#include "data/refdata/StoreSource.h"
#include "events/bingo/records/BingoGoalEvent.h"

template class ReferenceStore<Model::BingoGoalEvent>;
template class ReferenceStore<Model::BingoGoals>;
