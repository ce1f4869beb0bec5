// The art of all offers at once.
#pragma once
#include "core/Callback.h"

namespace OfferHelper {

// Fetches that of offers which run or start soon. The callback runs once for each offer.
void PrepareAllContentForOffers(Callback onComplete = {});
void UnloadAllContentForOffers();

}
