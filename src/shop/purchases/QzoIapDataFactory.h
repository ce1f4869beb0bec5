// What travels with a purchase for real money, so that it can be granted and reported also after a restart.
#pragma once
#include "services/purchases/library/Purchase.h"
#include "services/purchases/records/PurchaseDetails.h"
#include "shop/records/Purchase.h"

namespace Services::Iap {

struct PurchasePayload {
    std::string PurchaseModelRef;
    std::optional<std::string> LoggingName;
    std::optional<std::string> LoggingLocation;
    int SegmentId = -1;

    std::string Serialize() const;
};

namespace QzoIapDataFactory {

PurchasePayload ConstructPurchasePayload(Model::Purchase const& purchase, std::optional<std::string> loggingName,
                                         std::optional<std::string> loggingLocation);
// An empty one for a payload that can't be read.
PurchasePayload ConstructPurchasePayload(Com::Tarv::Iap::Purchase const& iapPurchase);
// None when the payload names nothing of the catalogue. The goods are never guessed from the product.
PurchaseStore::Row CataloguePurchaseOf(Com::Tarv::Iap::Purchase const& iapPurchase);
PurchaseDetails ConstructPurchaseDetails(Com::Tarv::Iap::Purchase const& iapPurchase, bool validOnClient);

}
}
