#include "shop/purchases/PurchaseExtensions.h"

#include "shop/records/Purchase.h"
#include "ui/format/TextFormatter.h"

std::string PurchaseExtensions::PriceString(Model::Purchase const& purchase) {
    return purchase.InAppPurchase() ? TextFormatter::UnlocalizedRealMoneyPrice(purchase.GetInputQuantity())
                                    : TextFormatter::Commas(purchase.GetInputQuantity());
}
