/*
 * Explicitly instantiates the stores of both lobby records, so their template members are compiled
 * here.
 */
#include "data/refdata/StoreSource.h"
#include "lobby/records/FasterAnimationSettings.h"
#include "lobby/records/LobbyCarouselPriority.h"

template class ReferenceStore<Model::FasterAnimationSettings>;
template class ReferenceStore<Model::LobbyCarouselPriority>;
