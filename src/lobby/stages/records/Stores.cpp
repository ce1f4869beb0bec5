/*
 * Instantiates the reference store template for the level, locked stage and stage records, so that
 * the code of these stores is generated in this one translation unit.
 */
#include "data/refdata/StoreSource.h"
#include "lobby/stages/records/Level.h"
#include "lobby/stages/records/LockedStage.h"
#include "lobby/stages/records/Stage.h"

template class ReferenceStore<Model::Level>;
template class ReferenceStore<Model::LockedStage>;
template class ReferenceStore<Model::LockedStageConditions>;
template class ReferenceStore<Model::LockedStagePaidConditions>;
template class ReferenceStore<Model::LockedStagePremiumPurchase>;
template class ReferenceStore<Model::LockedStageRewards>;
template class ReferenceStore<Model::Stage>;
