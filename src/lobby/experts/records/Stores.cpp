/*
 * Explicitly instantiates the reference stores for the records of experts and equippable items in
 * one place.
 */
#include "data/refdata/StoreSource.h"
#include "lobby/experts/records/EquippableItem.h"
#include "lobby/experts/records/Expert.h"

template class ReferenceStore<Model::EquippableItem>;
template class ReferenceStore<Model::Expert>;
template class ReferenceStore<Model::ExpertKnowledge>;
template class ReferenceStore<Model::ExpertLevelInfo>;
