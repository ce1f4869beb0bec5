// Covers the screen while a purchase is stamped on its card.
#pragma once
#include "engine/objects/Component.h"
#include "shop/stamps/StampCardRewardFlow.h"

namespace View {

class StampCardController;

class StampCardProgressionView : public Component {
public:
    using Data = StampCardProgressionViewData;

    // It is made for one play, and goes before the callback runs.
    void PlayRewardsEvent(Data const& data);

private:
    friend struct Describe<StampCardProgressionView>;

    Ref<StampCardController> stampCard;
};

}
