// What the player enjoys as a member, at this moment. Each feature asks when it is about to use a benefit; of two
// benefits of one kind the first counts.
#pragma once
#include "shop/records/VIPBenefit.h"

namespace VIPBenefitsHelper {

using Types = Model::VIPBenefit::Types;

VIPBenefitStore::Row GetActiveBenefit(Types type);
inline bool EligibleForBenefitType(Types type) { return GetActiveBenefit(type) != nullptr; }

inline bool EligibleForRemoveAds() { return EligibleForBenefitType(Types::RemoveAds); }
inline bool EligibleForMilestoneAtSilverBox() { return EligibleForBenefitType(Types::MilestoneAtSilverBox); }
inline bool EligibleForFasterFreeBox() { return EligibleForBenefitType(Types::FasterFreeBox); }
inline bool EligibleForBonusCoinsFromShop() { return EligibleForBenefitType(Types::BonusCoinsFromShop); }
inline bool EligibleForBonusCardsInShopBoxes() { return EligibleForBenefitType(Types::BonusCardsInShopBoxes); }

// In minutes; everybody's without the benefit.
int GetFreeBoxInterval();
int GetNumberOfBonusCardsInShopBoxes();
// A fraction on top of purchased coins.
float GetBonusCoinsFromShopMultiplier();

}
