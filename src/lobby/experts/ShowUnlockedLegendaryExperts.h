// Presents the legendary experts who have just joined the player, one after the other.
#pragma once
#include "lobby/experts/IPostRewardsAnimation.h"

#include <string>

namespace PostRewardsAnimation {

class ShowUnlockedLegendaryExperts final : public IPostRewardsAnimation {
public:
    using Present = std::function<void(std::string const& expertReference, Callback onComplete)>;
    explicit ShowUnlockedLegendaryExperts(Present present)
        : showLegendaryExpertUpgradeView(std::move(present)) {}

    bool EligibleToShow() const override;
    void Show(Callback onComplete) override;

private:
    Present showLegendaryExpertUpgradeView;
};

}
