#include "shop/PurchaseReports.h"

#include "match/records/BetScale.h"
#include "rewards/records/Item.h"
#include "services/analytics/QuizoraLogger.h"
#include "services/analytics/events/StandardEvents.h"
#include "services/consent/DataCollection.h"
#include "shop/records/MiniStoreData.h"
#include "shop/records/Purchase.h"
#include "shop/vip/PlayerVIPTracker.h"

namespace QuizoraLogger {
namespace {

// What the player wanted to pay for, and where that was.
EventData ShortageFacts(EventData::Text const& context, std::string const& reference, EventData::Text const& boxId) {
    EventData facts;
    if (context == "not_enough_currency.stage") return facts.SetStageReference(reference).SetLocation("carousel");
    if (context == "not_enough_currency.currency_purchase") return facts.SetItem(reference).SetLocation("shop");
    if (context == "not_enough_currency.giftbox_quick_complete")
        return facts.SetGiftbox(reference).SetLocation("giftbox_info");
    if (context == "not_enough_currency.giftbox_purchase")
        return facts.SetGiftbox(reference).SetBoxId(boxId).SetLocation("gacha_shop");
    return facts.SetExpertReference(reference).SetLocation("expert_info");
}

using Com::Tarv::Ondex::IAPResponse;

EventData PurchaseFacts(PurchaseDetails const& details) {
    return EventData().SetName(details.LoggingName).SetLocation(details.LoggingLocation).SetTier(details.SegmentId);
}

void PurchaseResponse(PurchaseDetails const& details, IAPResponse::Status status) {
    Send(IAPResponse(details.TarvTransactionId, details.ProductName, details.ProductId, details.USAPrice, status)
             .SetLocalCurrency(details.LocalCurrency)
             .SetLocalPrice(details.LocalPrice)
             .SetTransactionId(details.ProviderTransactionId),
         PurchaseFacts(details));
}

EventData VipModalFacts(std::string const& productName, std::string const& showReason, std::string const& type) {
    return EventData()
        .SetProductName(productName)
        .SetName("subscription")
        .SetSource(showReason)
        .SetType(type)
        .SetQuantity(Model::PlayerVIPTracker::Instance()->NumTimesUpsellTriggeredWithoutUserPurchase());
}

}

void BeginPurchase(PurchaseDetails const& details) {
    Send(Com::Tarv::Ondex::IAPRequest(details.TarvTransactionId, details.ProductName, details.ProductId,
                                      details.USAPrice),
         PurchaseFacts(details)
             .SetLocalCurrency(details.LocalCurrency)
             .SetLocalPrice(details.LocalPrice)
             .SetTransactionId(details.ProviderTransactionId));
}

void PurchaseSuccess(PurchaseDetails const& details) {
    PurchaseResponse(details, IAPResponse::Status::success);
    Krev::DataCollection::TrackInAppPurchase(details.ProductId, details.LocalPrice, details.LocalCurrency);
}

void CancelPurchase(PurchaseDetails const& details) { PurchaseResponse(details, IAPResponse::Status::cancel); }

void InvalidPurchase(PurchaseDetails const& details) {
    PurchaseResponse(details,
                     details.ValidOnClient ? IAPResponse::Status::server_fail : IAPResponse::Status::client_fail);
}

void StoreProductClick(Model::Purchase const& purchase, std::string const& location) {
    float const dollars = purchase.InAppPurchase() ? static_cast<float>(purchase.GetInputQuantity()) / 100 : 0;
    UIEvent("product_click", EventData()
                                 .SetProductName(purchase.ProductName())
                                 .SetName(purchase.LoggingReference())
                                 .SetUsdPrice(dollars)
                                 .SetLocation(location));
}

void ImpulseShopAppear(MiniStoreData const& data) {
    UIEvent("impulse_shop_appear",
            EventData().SetSource(data.LoggingTrigger).SetLocation(data.LoggingLocationShown).SetType(data.Currency));
}

void VipModalAppear(std::string const& productName, std::string const& showReason, std::string const& type) {
    UIEvent("vip_modal_appear", VipModalFacts(productName, showReason, type));
}

void VipModalClick(std::string const& productName, std::string const& showReason, std::string const& type) {
    UIEvent("vip_modal_click", VipModalFacts(productName, showReason, type));
}

void OutOfCurrencyStoreButton(std::string const& currency, EventData::Text const& context,
                              std::string const& contextReference, EventData::Text const& boxId,
                              Model::BetScale const* betScale) {
    EventData facts = ShortageFacts(context, contextReference, boxId);
    if (betScale && currency == ItemStore::SOFT_CURRENCY) facts.SetStock(NumberText(betScale->BetIndex));
    UIEvent("not_enough_" + currency + "_store_button_click", facts);
}

}
