/*
 * Picks between the purchase service's localized price and the input quantity with commas, so that
 * 1500 reads 1,500.
 */
#include "shop/purchases/PurchaseExtensions.h"

#include "shop/purchases/QzoIapService.h"
#include "shop/records/Purchase.h"
#include "ui/format/TextFormatter.h"

std::string PurchaseExtensions::PriceString(Model::Purchase const& purchase) {
    return purchase.InAppPurchase() ? QzoIapService::Instance().GetLocalizedPrice(purchase)
                                    : TextFormatter::Commas(purchase.GetInputQuantity());
}
