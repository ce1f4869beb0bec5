// What travels on the bus when the results ask for one of their dialogs. Discounts are fractions: 0.25 is a quarter
// off.
#pragma once
#include "core/Callback.h"
#include "core/flow/EventKey.h"
#include "rewards/GrantedRewards.h"

struct LevelUpModalData {
    Callback OnClose;
    int Level = 0;
};

// Levels that the player gained outside of a match.
struct RetroactiveLevelUpModalData {
    int OldLevel = 0;
    int NewLevel = 0;
    ::GrantedRewards GrantedRewards;
    Callback OnClose;
};

struct ReplayDiscountCelebrateDiscountModalData {
    float DiscountPercent = 0;
    Callback OnComplete;
};

struct ReplayDiscountForfeitDiscountModalData {
    float DiscountPercent = 0;
    Callback OnStayAction;
    Callback OnLeaveAction;
    Callback OnCloseAction;
};

namespace EventKeys {
inline constexpr EventKey<LevelUpModalData> ShowLevelUpModal{"ShowLevelUpModal"};
inline constexpr EventKey<ReplayDiscountCelebrateDiscountModalData> ShowReplayDiscountCelebrateDiscountModal{
    "ShowReplayDiscountCelebrateDiscountModal"};
inline constexpr EventKey<ReplayDiscountForfeitDiscountModalData> ShowReplayDiscountForfeitDiscountModal{
    "ShowReplayDiscountForfeitDiscountModal"};
}
