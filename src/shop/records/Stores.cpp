/*
 * Instantiates the ReferenceStore template for the record types of the shop, so that its members
 * are generated here. The record headers only derive a named store from the template for each
 * type. An explicit instantiation needs the complete record type, which is why the headers come
 * first, and it may stand only once in the whole program.
 */
#include "data/refdata/StoreSource.h"
#include "shop/records/HighlightedPurchase.h"
#include "shop/records/HighlightedPurchaseRules.h"
#include "shop/records/ItemProducer.h"
#include "shop/records/Offer.h"
#include "shop/records/OfferCriteria.h"
#include "shop/records/OfferGroup.h"
#include "shop/records/Purchase.h"
#include "shop/records/StampCard.h"
#include "shop/records/StepUpOffer.h"
#include "shop/records/StoreSegment.h"
#include "shop/records/StoreViewInfo.h"
#include "shop/records/VIPBenefit.h"
#include "shop/records/VIPProduct.h"

template class ReferenceStore<Model::HighlightedPurchase>;
template class ReferenceStore<Model::HighlightedPurchaseInputTypeRule>;
template class ReferenceStore<Model::HighlightedPurchaseItemTypeAndRarityRule>;
template class ReferenceStore<Model::HighlightedPurchaseSimpleRules>;
template class ReferenceStore<Model::HighlightedPurchaseSlot>;
template class ReferenceStore<Model::ItemProducer>;
template class ReferenceStore<Model::Offer>;
template class ReferenceStore<Model::OfferCriteria>;
template class ReferenceStore<Model::OfferGroup>;
template class ReferenceStore<Model::Purchase>;
template class ReferenceStore<Model::StampCard>;
// Has no include of its own name, since StampCard.h declares the orders too. The same goes for the
// schedules and segments of StepUpOffer.h, and for VIPTier in VIPProduct.h.
template class ReferenceStore<Model::StampCardOrder>;
template class ReferenceStore<Model::StepUpOffer>;
template class ReferenceStore<Model::StepUpOfferSchedule>;
template class ReferenceStore<Model::StepUpOfferSegment>;
template class ReferenceStore<Model::StoreSegment>;
template class ReferenceStore<Model::StoreViewInfo>;
template class ReferenceStore<Model::VIPBenefit>;
template class ReferenceStore<Model::VIPProduct>;
template class ReferenceStore<Model::VIPTier>;
