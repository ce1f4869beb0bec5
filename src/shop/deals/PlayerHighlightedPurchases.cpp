/*
 * Resolves the references in a set of deals to their rows and keeps the sold-out flags. Deals are
 * looked up at each call, so the set itself stores nothing but references and flags.
 */
#include "shop/deals/PlayerHighlightedPurchases.h"

#include "shop/records/Purchase.h"

namespace Model {

PurchaseStore::Row HighlightedPurchase::PurchaseModel() const { return PurchaseStore::Get(PurchaseModelReference); }

// Leaves out a deal whose row or purchase is gone, so the list can be shorter than HighlightCount,
// which counts references.
HighlightedPurchaseList PlayerHighlightedPurchases::HighlightedPurchases() const {
    HighlightedPurchaseList deals;
    for (auto const& entry : PurchasedFlags)
        if (auto const deal = HighlightedPurchaseStore::Get(entry.first); deal && deal->PurchaseModel())
            deals.push_back(deal);
    return deals;
}

// A deal outside the set counts as not bought.
bool PlayerHighlightedPurchases::IsPurchased(HighlightedPurchase const& deal) const {
    bool const* const flag = PurchasedFlags.get_if(deal.Reference);
    return flag && *flag;
}

void PlayerHighlightedPurchases::Add(HighlightedPurchaseList const& deals) {
    for (auto const& deal : deals) PurchasedFlags.try_emplace(deal->Reference, false);
}

void PlayerHighlightedPurchases::SetIsPurchased(HighlightedPurchase const& deal, bool isPurchased) {
    if (bool* const flag = PurchasedFlags.get_if(deal.Reference)) *flag = isPurchased;
}

}
