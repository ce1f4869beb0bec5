// Payments that were granted when nobody waited for them: on the splash, in a match, after a restart. The lobby shows
// what they brought.
#pragma once
#include "shop/store/StorePurchaseData.h"

namespace LatePurchases {

void Add(StorePurchaseSuccessData purchase);
// Those that the player has not seen yet. They count as shown from now on.
std::vector<StorePurchaseSuccessData> Take();
void Show(StorePurchaseSuccessData const& purchase, Callback onComplete);

}
