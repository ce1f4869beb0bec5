/*
 * Instantiates the reference store's members for NotificationWithVariants, so that other units can
 * link to them.
 */
#include "data/refdata/StoreSource.h"

#include "services/notifications/records/NotificationWithVariants.h"

template class ReferenceStore<Model::NotificationWithVariants>;
