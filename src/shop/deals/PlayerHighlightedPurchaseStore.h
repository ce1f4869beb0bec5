// The player's daily deals: today's, those before them, and when the player saw them in the shop.
#pragma once
#include "shop/deals/PlayerHighlightedPurchases.h"

namespace Model::PlayerHighlightedPurchaseStore {

void Load(bool force = false);
void Unload();

bool HasLastRecordedHighlightedPurchase();
PlayerHighlightedPurchases LastRecordedCurrentlyHighlightedPurchases();
// The deals that end then, if a clock that ran ahead has replaced them. The present ones are put aside.
bool GoOnWithDealsUntil(DateTime end);
void WriteCurrentlyHighlightedPurchases(PlayerHighlightedPurchases const& deals);

HighlightedPurchaseList LastRecordedExpiredHighlightedPurchases();
void WriteExpiredHighlightedPurchases(HighlightedPurchaseList const& deals);

// Year 1 until the shop has shown any.
DateTime StoreFirstViewedDate();
void WriteStoreViewedDate();
bool IsHighlightedPurchasesUnviewed(PlayerHighlightedPurchases const& deals);

}
