/*
 * Instantiates the reference stores of the goal records explicitly, which places the code of their
 * members in this one translation unit.
 */
#include "data/refdata/StoreSource.h"
#include "lobby/goals/records/Achievement.h"
#include "lobby/goals/records/Goal.h"
#include "lobby/goals/records/GoalPlacement.h"
#include "lobby/goals/records/MetaGoal.h"
#include "lobby/goals/records/MiniChallenge.h"

template class ReferenceStore<Model::Achievement>;
template class ReferenceStore<Model::Goal>;
template class ReferenceStore<Model::GoalPlacement>;
template class ReferenceStore<Model::MetaGoal>;
template class ReferenceStore<Model::MetaGoalPool>;
template class ReferenceStore<Model::MiniChallenge>;
