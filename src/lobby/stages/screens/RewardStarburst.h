// The light behind a prize of a stage, which flares while the prize bounces to show that a bet has changed it.
#pragma once
#include "core/Callback.h"
#include "engine/objects/Component.h"
#include "engine/values/Describe.h"

class Image;
class TweenCollection;

class RewardStarburst : public Component {
public:
    // Each way; there and back it takes as long as the counting of a prize.
    static constexpr float BOUNCE_TIME = 0.275f;

    void ResetRewardAndStarburstViewState();
    void TweenRewardAndStarburstBounce(TweenCollection& tweens, Callback atPeak = {});

private:
    friend struct Describe<RewardStarburst>;
    void Swell(float share);

    Ref<SceneObject> reward;
    Ref<Image> starburst;
};
