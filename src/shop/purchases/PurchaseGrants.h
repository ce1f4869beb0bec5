// Hands over what was bought. Each purchase is one transaction, and is on disk when its rewards are returned. Without
// rewards, nothing has changed.
#pragma once
#include "services/purchases/library/Purchase.h"
#include "shop/store/StorePurchaseData.h"

namespace PurchaseGrants {

// Takes the price in coins, gems or any other item.
std::optional<GrantedRewards> BuyWithCurrency(StorePurchaseData const& request);
std::optional<GrantedRewards> Fulfill(Com::Tarv::Iap::Purchase const& payment, StorePurchaseData const& request);

}
