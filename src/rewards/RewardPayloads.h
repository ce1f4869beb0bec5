// What travels on the bus when rewards that the player has already are to be shown.
//
//     EventManager::Trigger(EventKeys::ShowObtainRewardsView,
//                           {.GrantedRewards = granted, .OnClose = resume, .CurrencyLayoutRect = icon->Owner()});
#pragma once
#include "core/Callback.h"
#include "core/flow/EventKey.h"
#include "core/flow/keys/RewardKeys.h"
#include "engine/objects/SceneObject.h"
#include "rewards/GrantedRewards.h"

namespace View {
struct ObtainRewardsViewData {
    ::GrantedRewards GrantedRewards{};
    Callback OnClose{};
    // Hears whether anything follows the reveal, such as a legendary expert's arrival.
    std::function<void(bool)> OnBeforePostAnimations{};
    // Where coins and gems fly from. None: they don't fly.
    Ref<SceneObject> CurrencyLayoutRect{};
    bool SuppressPostRewardAnims = false;
    bool SuppressPostGiftBoxTriggers = false;
    // Whatever the settings say.
    bool EnableAnimationSkipping = false;
    // 0.5 is twice as fast.
    float AnimationSpeedMultiplier = 1;
    // Coins and gems come as cards instead of flying.
    bool ShowCurrencyCards = false;
};
}

struct ItemClaimModalData {
    // An empty text has a default, as the next two have.
    std::string Title{};
    ::GrantedRewards GrantedRewards{};
    std::string Description{};
    std::string ButtonLabel{};
    std::function<std::string(std::int64_t)> TextFormatter{};
    bool SuppressPostRewardAnims = false;
    bool SuppressPostGiftBoxTriggers = false;
    bool ShowConfetti = false;
    // The next claim takes this one's place, or the screen behind them would flash up.
    bool AnotherFollows = false;
    Callback OnComplete{};
};

struct ShowPostRewardAnimationsData {
    ::GrantedRewards GrantedRewards{};
    Callback OnComplete{};
    // Hears first whether anything is going to play.
    std::function<void(bool)> DoBefore{};
};

namespace EventKeys {
inline constexpr EventKey<ItemClaimModalData> ShowItemClaimModal{"ShowItemClaimModal"};
}
