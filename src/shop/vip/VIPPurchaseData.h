// What a button of the membership gives: a product, and unless it is the free trial, the purchase that sells it.
#pragma once
#include "shop/records/Purchase.h"
#include "shop/records/VIPProduct.h"

struct VIPPurchaseData {
    VIPProductStore::Row VipProduct; // none when the purchase sells no membership
    PurchaseStore::Row Purchase;

    static VIPPurchaseData ForPaidProduct(PurchaseStore::Row purchase) {
        if (!purchase || purchase->Output.empty()) return {nullptr, std::move(purchase)};
        return {VIPProductStore::Get(purchase->Output[0].VipProductReferenceIfApplicable), purchase};
    }
    static VIPPurchaseData ForFreeProduct(VIPProductStore::Row product) { return {std::move(product), nullptr}; }

    std::string ProductNameForLogging() const {
        return !Purchase || (VipProduct && VipProduct->IsFreeTrial) ? "free_trial" : Purchase->StoreReference();
    }
};
