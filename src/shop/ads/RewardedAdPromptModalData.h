// Offers one reward for one ad, by EventKeys::ShowRewardedAdPromptModal. The dialog only shows the reward: whoever
// offers it grants it in `OnAdView`, as soon as the ad was watched.
#pragma once
#include "core/flow/EventKey.h"

#include <cstdint>
#include <string>

struct RewardedAdPromptModalData {
    std::function<void(std::string const& placementReference)> OnAdView{};
    Callback OnClose{};
    std::string ItemToRewardReference{};
    int ItemToRewardQuantity = 0;
    std::string Title{};
    std::string Description{};
    std::string AdPlacementReference{};
    std::function<std::string(std::int64_t)> TextFormatter{}; // none: as cash
};

namespace EventKeys {
inline constexpr EventKey<RewardedAdPromptModalData> ShowRewardedAdPromptModal{"ShowRewardedAdPromptModal"};
}
