// The rules of the membership: whether the player is a member, how to become one, and when the game may suggest it.
// Every question about the present may notice that the time has run out, and then raises OnVipStatusChanged.
#pragma once
#include "core/Callback.h"
#include "core/time/DateTime.h"
#include "shop/vip/VIPPurchaseData.h"

class GrantedRewards;
struct VipRetroactiveBonus;
namespace Model {
class User;
}

namespace VIPHelper {

bool CheckIfVipIsActiveAndUpdateExpiryTracking();
// Nothing for a player who is no member now.
VIPTierStore::Row GetCurrentVIPTier();
Model::VIPBenefits GetActiveBenefits();
std::optional<DateTime> GetVipEndTime();

// What is on sale; either may be missing.
PurchaseStore::Row GetSimpleVIPPurchase();
VIPProductStore::Row GetSimpleVIPFreeTrialProduct();
inline bool SimpleVipPurchaseExists() { return GetSimpleVIPPurchase() != nullptr; }
bool VIPPurchaseEnabledViaSetting();
bool AllowVIPPerksWhileOffline();
bool EligibleToPurchaseVIPTime();
bool EligibleForFreeTrial();
bool ShouldShowVIPPurchaseInStore();
bool ShouldShowAdFreePerkBannerInStore();

void BeginVipIapPurchaseFlow(PurchaseStore::Row purchase, std::string loggingLocation,
                             std::shared_ptr<VipRetroactiveBonus const> bonus = {});
// Adds the product's time to what is left. False, and nothing happens, for a free trial that the player can't have.
bool RedeemVipProduct(Model::VIPProduct const& product, Callback const& onComplete = {});
// A membership among the rewards of a grant.
GrantedRewards RedeemReward(Model::ItemAmountWithData const& reward);

// Suggestions.
TimeSpan UpsellRetriggerTime();
bool GlobalUpsellCooldownHasPassed();
bool ShouldShowVIPRenewPrompt();
bool ShouldUpsellVIPPurchase(Model::User const* user);
bool ShouldUpsellVIPPurchaseOnGameEnd(Model::User const* user);
void OnUpsellPromptShown();
void OnRenewPromptShown();

void DebugResetEverything();

}
