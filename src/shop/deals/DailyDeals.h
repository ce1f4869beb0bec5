// Today's deals in the shop: what waits there, and what a purchase does to them.
#pragma once
#include "shop/deals/PlayerHighlightedPurchases.h"

struct PurchaseGrant;

namespace DailyDeals {

// Each deal is sold once; a second tap on it buys nothing.
void MarkAsSoldOut(PurchaseGrant& grant);

// For the badge of the shop.
int CountFree();
bool AreNew();

// Free ones first, then as the settings say.
Model::HighlightedPurchaseList Sorted(Model::PlayerHighlightedPurchases const& deals);

}
