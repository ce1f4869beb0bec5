// Shows a stamp card at rest, or plays the stamps that a purchase has earned.
#pragma once
#include "engine/objects/Component.h"
#include "shop/stamps/StampCardRewardFlow.h"

namespace View {

class StampCardView;

class StampCardController : public Component {
public:
    void ShowCurrentProgress(Model::PlayerStampCard const& card, Callback onHelp, Callback onExpiry);
    void ShowStampsEarned(Model::PlayerStampCard const& card, PaidMilestones const& paid, Callback onComplete);

private:
    friend struct Describe<StampCardController>;

    Ref<StampCardView> view;
    float secondsDelayBetweenAnimations = 0.5f;
};

}
