// What the player owns and wins, and the boxes it comes in.
#pragma once
#include "core/Callback.h"
#include "core/flow/EventKey.h"

#include <memory>

struct BoxOpenViewData;
struct BoxPurchaseData;
struct BoxRushData;
struct MysteryBoxPreviewEventData;
struct ShowPostRewardAnimationsData;
namespace Model {
struct GiftBoxCell;
struct InventoryChangedData;
}
namespace View {
struct ObtainRewardsViewData;
}

namespace EventKeys {

inline constexpr EventKey<Model::InventoryChangedData> InventoryChanged{"InventoryChanged"};
inline constexpr EventKey<View::ObtainRewardsViewData> ShowObtainRewardsView{"ShowObtainRewardsView"};
// Has no payload, so a listener cannot tell from it which showing of rewards has ended.
inline constexpr EventKey<> ObtainRewardsViewComplete{"ObtainRewardsViewComplete"};
inline constexpr EventKey<ShowPostRewardAnimationsData> ShowPostRewardAnimations{"ShowPostRewardAnimations"};
inline constexpr EventKey<BoxOpenViewData> ShowBoxOpenView{"ShowBoxOpenView"};
inline constexpr EventKey<> BoxOpenViewBegin{"BoxOpenViewBegin"};
inline constexpr EventKey<> BoxOpenViewComplete{"BoxOpenViewComplete"};
// Preview, unlock and collect each carry a shared pointer to a cell that is not const, so a change
// to the cell is visible to everyone who holds it.
inline constexpr EventKey<std::shared_ptr<Model::GiftBoxCell>> GiftBoxCellPreview{"GiftBoxCellPreview"};
inline constexpr EventKey<std::shared_ptr<Model::GiftBoxCell>> GiftBoxUnlock{"GiftBoxUnlock"};
// Takes BoxRushData instead of the cell pointer its neighbours use.
inline constexpr EventKey<BoxRushData> GiftBoxQuickComplete{"GiftBoxQuickComplete"};
inline constexpr EventKey<std::shared_ptr<Model::GiftBoxCell>> GiftBoxCollect{"GiftBoxCollect"};
// Has the payload type of ShowBoxOpenView, so a handler can pass the data on to that key as it is.
// GiftBoxCollect differs: it carries the cell.
inline constexpr EventKey<BoxOpenViewData> GiftBoxCollectRewards{"GiftBoxCollectRewards"};
inline constexpr EventKey<> GiftBoxCellCountUpdated{"GiftBoxCellCountUpdated"};
// Written "Giftbox" with a small b in both name and text, unlike the other gift box keys, which
// matters to a search that heeds case.
inline constexpr EventKey<Callback> GiftboxUpgraded{"GiftboxUpgraded"};
inline constexpr EventKey<MysteryBoxPreviewEventData> MysteryBoxPreview{"MysteryBoxPreview"};
inline constexpr EventKey<BoxPurchaseData> MysteryBoxPurchase{"MysteryBoxPurchase"};
inline constexpr EventKey<> PremiumGiftBoxStreakStateUpdated{"PremiumGiftBoxStreakStateUpdated"};
}
