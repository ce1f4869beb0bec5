// After its last card a gift box may offer one more, for a watched ad or for gems.
#pragma once
#include "rewards/GrantedRewards.h"

#include <functional>

namespace Model {
struct GiftBox;
class User;
}

namespace GiftboxExtraAdCardHelper {

inline constexpr char const* AD_PLACEMENT = "extra_card";

// For developers: every roll succeeds.
inline bool DebugAlwaysRollTrueForExtraCard = false;
bool RollForExtraCard(Model::GiftBox const* giftBox);
bool EligibleForBonusCardFromAd(Model::User const& user);
bool EligibleForBonusCardFromHardCurrencySpend(Model::User const& user);
void LogOffer(std::string const& giftBoxReference);

// Pays and grants together. A player who lacks the gems gets the mini store, and the answer is none once it closes.
void AttemptToPurchaseBonusCardWithHardCurrency(int hardCurrencyCost, Model::ItemsToGrant const& card,
                                                std::function<void(std::optional<GrantedRewards>)> const& onComplete);
GrantedRewards GrantBonusCard(Model::ItemsToGrant const& card);

}
