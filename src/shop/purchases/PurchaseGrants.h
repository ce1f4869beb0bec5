// Hands over what was bought. Each purchase is one transaction, and is on disk when its outcome is returned. Without
// an outcome, nothing has changed.
//
// All that follows from a purchase is a row of the table in the source. A row may change any of the player's records:
// they land with the price and the goods, or not at all. It runs for both ways of paying, and also for a payment that
// is delivered after a restart, when no screen listens.
#pragma once
#include "services/purchases/library/Purchase.h"
#include "shop/store/StorePurchaseData.h"

// What each row gets. It adds what it grants to the rewards, and leaves the rest to be told or shown afterwards.
struct PurchaseGrant {
    Model::Purchase const& Purchase;
    StorePurchaseData const& Request; // says nothing but the purchase when nobody waits for it any more
    TransactionData Reason;
    Com::Tarv::Iap::Purchase const* Payment = nullptr; // only for real money

    bool Postponed = false;                    // a row can't do its part yet: nothing is granted, and the payment waits
    GrantedRewards Rewards{};                  // what the buyer sees revealed
    std::vector<Callback> AfterCommit{};       // events on the bus, in any case
    std::vector<PurchaseSequel> AfterReveal{}; // what the buyer's screen plays next, such as a bank that breaks
    std::optional<PurchaseBonus> Bonus{};
};

namespace PurchaseGrants {

// Takes the price in coins, gems or any other item.
std::optional<StorePurchaseSuccessData> BuyWithCurrency(StorePurchaseData const& request);
std::optional<StorePurchaseSuccessData> Fulfill(Com::Tarv::Iap::Purchase const& payment,
                                                StorePurchaseData const& request);

}
