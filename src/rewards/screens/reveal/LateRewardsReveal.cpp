/*
 * Takes the late rewards and, if there are any, announces them in the claim dialog.
 */
#include "rewards/screens/reveal/LateRewardsReveal.h"

#include "core/flow/EventManager.h"
#include "rewards/LateRewards.h"
#include "rewards/RewardPayloads.h"
#include "rewards/screens/topbar/TopBar.h"

void LateRewardsReveal::Show() {
    auto granted = LateRewards::Take();
    if (granted.IsEmpty()) return;
    auto const keptBack = TopBar::KeepBack(granted);
    // The empty callback exists to hold keptBack for as long as the callback lives.
    EventManager::Trigger(EventKeys::ShowItemClaimModal, {.GrantedRewards = granted, .OnComplete = [keptBack] {}});
}
