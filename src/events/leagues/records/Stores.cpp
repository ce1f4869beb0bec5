/*
 * Instantiates the reference stores of scoreboards and leagues explicitly.
 */
#include "data/refdata/StoreSource.h"
#include "events/leagues/records/Leaderboard.h"
#include "events/leagues/records/League.h"

template class ReferenceStore<Model::Leaderboard>;
template class ReferenceStore<Model::League>;
