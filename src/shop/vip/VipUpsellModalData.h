// An offer of the membership, for EventKeys::ShowVipUpsellModal. Exactly one of its callbacks runs.
#pragma once
#include "core/flow/EventKey.h"
#include "shop/ShopNames.h"
#include "shop/vip/VIPPurchaseData.h"

struct VipUpsellModalData {
    VipUpsellType Type = VipUpsellType::Default;
    VipUpsellShowReason ShowReason = VipUpsellShowReason::UpsellPrompt;
    std::string CostText;
    VIPPurchaseData VipPurchaseData;
    Callback OnPurchaseSuccess{};
    Callback OnPurchaseFailure{};
    Callback OnCancel{};

    // The paid membership, as a renewal when that is the reason. None when it is not on sale.
    static std::shared_ptr<VipUpsellModalData> ForSimplePurchase(VipUpsellShowReason reason);

    void SetCallbacks(Callback onPurchaseSuccess, Callback onPurchaseFailure, Callback onCancel);
};

namespace EventKeys {
inline constexpr EventKey<std::shared_ptr<VipUpsellModalData>> ShowVipUpsellModal{"ShowVipUpsellModal"};
}
