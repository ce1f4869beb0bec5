/*
 * Builds the offer of the paid membership with its price text, or none when the purchase yields no
 * product. Callbacks are set separately, before the offer is shown.
 */
#include "shop/vip/VipUpsellModalData.h"

#include "shop/purchases/PurchaseExtensions.h"
#include "shop/vip/VIPHelper.h"

std::shared_ptr<VipUpsellModalData> VipUpsellModalData::ForSimplePurchase(VipUpsellShowReason reason) {
    auto const sold = VIPPurchaseData::ForPaidProduct(VIPHelper::GetSimpleVIPPurchase());
    // This covers the purchase too: ForPaidProduct finds a product only through a purchase, so it
    // can be dereferenced below.
    if (!sold.VipProduct) return nullptr;
    auto const type = reason == VipUpsellShowReason::RenewPrompt ? VipUpsellType::Renew : VipUpsellType::Default;
    return std::make_shared<VipUpsellModalData>(
        VipUpsellModalData{type, reason, PurchaseExtensions::PriceString(*sold.Purchase), sold});
}

void VipUpsellModalData::SetCallbacks(Callback onPurchaseSuccess, Callback onPurchaseFailure, Callback onCancel) {
    OnPurchaseSuccess = std::move(onPurchaseSuccess);
    OnPurchaseFailure = std::move(onPurchaseFailure);
    OnCancel = std::move(onCancel);
}
