// One set of daily deals, its time, and which of them are sold out. It is a value: change it, then write it to the
// store.
#pragma once
#include "core/collections/OrderedMap.h"
#include "core/time/DateTime.h"
#include "shop/records/HighlightedPurchase.h"

namespace Model {

using HighlightedPurchaseList = std::vector<HighlightedPurchaseStore::Row>;

struct PlayerHighlightedPurchases {
    DateTime HighlightBeginDate;
    DateTime HighlightEndDate;
    OrderedMap<std::string, bool> PurchasedFlags; // by the deal's reference, in the order of the set

    HighlightedPurchaseList HighlightedPurchases() const;
    int HighlightCount() const { return static_cast<int>(PurchasedFlags.size()); }
    bool Contains(HighlightedPurchase const& deal) const { return PurchasedFlags.contains(deal.Reference); }
    bool IsPurchased(HighlightedPurchase const& deal) const;
    // Both do nothing for a deal that the set has, or lacks.
    void Add(HighlightedPurchaseList const& deals);
    void SetIsPurchased(HighlightedPurchase const& deal, bool isPurchased);

    bool IsHighlightActiveDuring(DateTime time) const { return HighlightBeginDate <= time && time <= HighlightEndDate; }
};

}
