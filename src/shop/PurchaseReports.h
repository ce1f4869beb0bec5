// What is reported of purchases, the mini store and the membership.
#pragma once
#include "services/analytics/EventData.h"
#include "services/purchases/records/PurchaseDetails.h"

struct MiniStoreData;
namespace Model {
struct BetScale;
struct Purchase;
}

namespace QuizoraLogger {

void BeginPurchase(PurchaseDetails const& details);
void PurchaseSuccess(PurchaseDetails const& details);
void CancelPurchase(PurchaseDetails const& details);
void InvalidPurchase(PurchaseDetails const& details);

void StoreProductClick(Model::Purchase const& purchase, std::string const& location);
void ImpulseShopAppear(MiniStoreData const& data);

void OutOfCurrencyStoreButton(std::string const& currency, EventData::Text const& context,
                              std::string const& contextReference, EventData::Text const& boxId,
                              Model::BetScale const* betScale);

void VipModalAppear(std::string const& productName, std::string const& showReason, std::string const& type);
void VipModalClick(std::string const& productName, std::string const& showReason, std::string const& type);

}
