/*
 * Goes through all stored offers to fetch or unload their art, handing each its own copy of the
 * callback.
 */
#include "shop/offers/OfferHelper.h"

#include "shop/records/Offer.h"

void OfferHelper::PrepareAllContentForOffers(Callback onComplete) {
    for (auto const& offer : OfferStore::All()) offer->PrepareContent(onComplete);
}

void OfferHelper::UnloadAllContentForOffers() {
    for (auto const& offer : OfferStore::All()) offer->UnloadContent();
}
