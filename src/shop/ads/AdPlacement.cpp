/*
 * Decides whether a placement may offer an ad now, from its own switch, the player's level and
 * spending, and the counts that AdTracker keeps.
 */
#include "services/ads/records/AdPlacement.h"

#include "app/Quizora.h"
#include "player/PlayerStats.h"
#include "player/User.h"
#include "shop/MissingRow.h"
#include "shop/ads/AdTracker.h"

namespace Model {

std::shared_ptr<AdPlacement const> AdPlacement::GlobalPlacement() {
    auto global = AdPlacementStore::Get("global");
    if (!global) LogMissingRow("ad placement", "global");
    return global;
}

bool AdPlacement::IsEligible() const {
    return Enabled && !IsBelowMinUnlockLevel() && !IsRestrictedBySpending() && !HasReachedMaxAds();
}

// Without a user the level check passes.
bool AdPlacement::IsBelowMinUnlockLevel() const { return Quizora::User && Quizora::User->Level < UnlockLevel; }

bool AdPlacement::IsRestrictedBySpending() const {
    return SpendRestricted && PlayerStats::GetUserInstance()->TotalSpent > 0;
}

bool AdPlacement::HasReachedMaxAds() const {
    // Without limits of its own, a placement is not bound by those of all together either.
    if (MaxAdsPerPeriod == 0 && WeeklyLimit == -1 && DailyLimit == -1) return false;
    if (AdTracker::HasReachedMaxAds(*this)) return true;
    // The global row is looked up only for a placement that counts towards it. If that row is
    // missing, the lookup is logged and no global cap applies.
    auto const global = CountForGlobal ? GlobalPlacement() : nullptr;
    return global && AdTracker::HasReachedMaxAds(*global);
}

}
