// The shop, its offers and what players pay with: money, gems or a watched ad.
#pragma once
#include "core/Callback.h"
#include "core/flow/EventKey.h"

#include <memory>

struct GoToStoreData;
struct MiniStoreData;
struct OfferTriggerData;
struct ShopItem;
struct SpecialShopEventInfoModalData;
struct StorePurchaseData;
struct StorePurchaseSuccessData;
struct VipTargetedMessageModalData;
namespace Model {
struct Purchase;
struct StepUpOffer;
}
namespace View {
struct StampCardProgressionViewData;
}

namespace EventKeys {

inline constexpr EventKey<GoToStoreData> GoToStore{"GoToStore"};
// The text is only "StorePurchase". The outcome has two keys of its own, StorePurchaseSuccess and
// StorePurchaseFailure.
inline constexpr EventKey<StorePurchaseData> StorePurchaseRequest{"StorePurchase"};
inline constexpr EventKey<StorePurchaseSuccessData> StorePurchaseSuccess{"StorePurchaseSuccess"};
// Carries neither a reason nor the purchase concerned, so a handler that needs them must have kept
// them from the request.
inline constexpr EventKey<> StorePurchaseFailure{"StorePurchaseFailure"};
inline constexpr EventKey<> OnIAPServiceInitialized{"OnIAPServiceInitialized"};
inline constexpr EventKey<> PurchaseFirstTimeBonusesUpdated{"PurchaseFirstTimeBonusesUpdated"};
// Takes the same data as StorePurchaseSuccess, so a handler of the success can pass its payload on
// unchanged.
inline constexpr EventKey<StorePurchaseSuccessData> ShowPurchaseBonusModalIfApplicable{
    "ShowPurchaseBonusModalIfApplicable"};
// Brings the store data, while FlushQueuedShowMiniStore carries just a Callback. What a flush is
// to show must therefore have been queued before it.
inline constexpr EventKey<std::shared_ptr<MiniStoreData>> QueueShowMiniStore{"QueueShowMiniStore"};
inline constexpr EventKey<Callback> FlushQueuedShowMiniStore{"FlushQueuedShowMiniStore"};
inline constexpr EventKey<> LeaveMiniStore{"LeaveMiniStore"};
inline constexpr EventKey<> PlayerItemProducerLifecycleChanged{"PlayerItemProducerLifecycleChanged"};
inline constexpr EventKey<> ShowFreeCoinsModal{"ShowFreeCoinsModal"};
inline constexpr EventKey<> LobbyStoreDisableAdsBanner{"LobbyStoreDisableAdsBanner"};
inline constexpr EventKey<> LTOUpdate{"LTOUpdate"};
// Carries the data of the trigger; LTOUpdate has no payload and tells only that something changed.
inline constexpr EventKey<OfferTriggerData> LTOTrigger{"LTOTrigger"};
inline constexpr EventKey<> ShowSetLTOInfoModal{"ShowSetLTOInfoModal"};
inline constexpr EventKey<std::shared_ptr<Model::StepUpOffer const>> ShowStepUpOffer;
inline constexpr EventKey<bool> OnVipStatusChanged{"OnVipStatusChanged"};
inline constexpr EventKey<VipTargetedMessageModalData> ShowVipTargetedMessageModal{"ShowVipTargetedMessageModal"};
// The text starts with "ShowTargetedMessage", without the "Vip" of the constant, so a search for
// one will not find the other.
inline constexpr EventKey<std::shared_ptr<Model::Purchase const>>
    ShowVipTargetedMessageModalForBonusCoinsInShopIfApplicable{
        "ShowTargetedMessageModalForBonusCoinsInShopIfApplicable"};
// The item is part of the start only. ShopEventPurchaseSuccess carries nothing, so its handler
// cannot learn from it what was bought.
inline constexpr EventKey<ShopItem> ShopEventBeginPurchaseFlow{"ShopEventBeginPurchaseFlow"};
inline constexpr EventKey<> ShopEventPurchaseSuccess{"ShopEventPurchaseSuccess"};
inline constexpr EventKey<SpecialShopEventInfoModalData> ShowSpecialShopEventInfoModal{"ShowSpecialShopEventInfoModal"};
inline constexpr EventKey<View::StampCardProgressionViewData> ShowStampCardProgression{"ShowStampCardProgression"};
inline constexpr EventKey<> StampCardUpdated{"StampCardUpdated"};
inline constexpr EventKey<> DailyDealsChanged{"DailyDealsChanged"};
}
