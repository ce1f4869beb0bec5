// What the dialogs of a streak event are opened with.
#pragma once
#include "core/Callback.h"
#include "core/flow/EventKey.h"
#include "events/streaks/GiftBoxStreakRewards.h"

// The granter fills this by position, so the order of the fields matters. The streak is shared and
// open to change, since OnClose looks at it again to tell whether it was saved.
struct GiftBoxStreakSaverModalData {
    std::shared_ptr<GiftboxStreakMatch> Streak;
    std::string StageReference;
    std::string BetTier; // empty without a bet in gems
    Callback OnClose;
};

// The streak is only read here. GrantedRewards may be empty, as when the rank changes without
// reaching a new tier, and OnClose leads on to the gift boxes.
struct GiftBoxStreakRankChangeModalData {
    std::shared_ptr<GiftboxStreakMatch const> Streak;
    GiftBoxStreakRewards::GrantedTiers GrantedRewards;
    Callback OnClose;
};

struct GiftBoxStreakPremiumPurchaseModalData {
    std::vector<Model::ItemAmountWithData> ClaimablePremiumRewards; // which come at once
    std::shared_ptr<Model::Purchase const> PremiumPurchase;
    std::function<void(std::shared_ptr<Model::Purchase const>)> PremiumPurchaseAction;
    std::string GiftBoxStreakEventLoggingName;
    Callback OnClose;
};

namespace EventKeys {
// The type in the key fixes the payload, so a trigger written with braces is checked when
// compiled.
inline constexpr EventKey<GiftBoxStreakRankChangeModalData> ShowGiftBoxStreakRankChangeModal{
    "GiftBoxStreakRankChangeModal"};
inline constexpr EventKey<GiftBoxStreakSaverModalData> ShowGiftBoxStreakSaverModal{"ShowGiftBoxStreakSaverModal"};
inline constexpr EventKey<GiftBoxStreakPremiumPurchaseModalData> ShowGiftBoxStreakPremiumPurchaseModal{
    "ShowGiftBoxStreakPremiumPurchaseModal"};
}
