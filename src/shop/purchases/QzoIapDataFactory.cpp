/*
 * Packs the catalogue reference and the logging details into a JSON payload that accompanies a
 * payment, and unpacks them when the payment comes back. Both the catalogue lookup and the report
 * start from that payload, so they work without the screen that began the purchase.
 */
#include "shop/purchases/QzoIapDataFactory.h"

#include "core/collections/JsonPayload.h"
#include "shop/store/StoreSegmentHelper.h"

template <> struct Describe<Services::Iap::PurchasePayload> {
    using Payload = Services::Iap::PurchasePayload;
    // These names are the keys in the JSON. After a rename, payloads already under way would lose
    // the value.
    static constexpr FieldList fields{
        Field{"PurchaseModelRef", &Payload::PurchaseModelRef}, Field{"LoggingName", &Payload::LoggingName},
        Field{"LoggingLocation", &Payload::LoggingLocation}, Field{"SegmentId", &Payload::SegmentId}};
};

namespace Services::Iap {

std::string PurchasePayload::Serialize() const { return JsonSerializable::Serialize(*this); }

namespace QzoIapDataFactory {

PurchasePayload ConstructPurchasePayload(Model::Purchase const& purchase, std::optional<std::string> loggingName,
                                         std::optional<std::string> loggingLocation) {
    // The segment is noted when the payload is built, so a later report names the one of that
    // time.
    return {purchase.Reference, std::move(loggingName), std::move(loggingLocation),
            StoreSegmentHelper::ReportedSegmentId()};
}

PurchasePayload ConstructPurchasePayload(Com::Tarv::Iap::Purchase const& iapPurchase) {
    // Unreadable text gives an empty reference and segment -1, and the lookup below then finds no
    // purchase.
    return JsonPayload::Parse<PurchasePayload>(iapPurchase.CustomPayload).value_or(PurchasePayload());
}

PurchaseStore::Row CataloguePurchaseOf(Com::Tarv::Iap::Purchase const& iapPurchase) {
    return PurchaseStore::Get(ConstructPurchasePayload(iapPurchase).PurchaseModelRef);
}

PurchaseDetails ConstructPurchaseDetails(Com::Tarv::Iap::Purchase const& iapPurchase, bool validOnClient) {
    auto const payload = ConstructPurchasePayload(iapPurchase);
    auto const purchase = PurchaseStore::Get(payload.PurchaseModelRef);
    // The product name is what follows the last dot: "app.shop.coins_500" gives "coins_500".
    // Without a dot, rfind returns npos, adding 1 wraps to 0, and the whole id is kept. The price
    // is held in hundredths, so 499 is reported as 4.99, and as 0 when the purchase is unknown.
    return {.TarvTransactionId = iapPurchase.PurchaseId,
            .ProductName = iapPurchase.ProductId.substr(iapPurchase.ProductId.rfind('.') + 1),
            .ProductId = iapPurchase.ProductId,
            .LoggingName = payload.LoggingName,
            .LoggingLocation = payload.LoggingLocation,
            .USAPrice = purchase ? purchase->GetInputQuantity() / 100.0 : 0,
            .LocalCurrency = iapPurchase.Currency,
            .LocalPrice = iapPurchase.Price,
            .ProviderTransactionId = iapPurchase.ProviderTransactionId,
            .ValidOnClient = validOnClient,
            .PurchaseReference = payload.PurchaseModelRef,
            .SegmentId = payload.SegmentId};
}

}
}
