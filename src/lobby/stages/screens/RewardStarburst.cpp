/*
 * Drives the size of a prize and the size and opacity of its light from one share, so that they
 * move in step. A bounce runs the share from 0 to 1 and back, then resets both and switches the
 * light off.
 */
#include "lobby/stages/screens/RewardStarburst.h"

#include "ui/ScreenKit.h"
#include "ui/tween/TweenCollection.h"

template <> struct Describe<RewardStarburst> {
    static constexpr std::string_view name = "RewardStarburst";
    static constexpr FieldList fields{Member<&RewardStarburst::reward>, Member<&RewardStarburst::starburst>};
};
template struct Registered<RewardStarburst>;

void RewardStarburst::ResetRewardAndStarburstViewState() {
    Swell(0);
    starburst->Owner().SetActive(false);
}

void RewardStarburst::TweenRewardAndStarburstBounce(TweenCollection& tweens, Callback atPeak) {
    starburst->Owner().SetActive(true);
    tweens.Add(Tweens::Value(Owner(), 0, 1, BOUNCE_TIME, [this](float share) { Swell(share); })
                   ->SetEase(Ease::OutQuint)
                   .PingPong()
                   .SetOnComplete([this] { ResetRewardAndStarburstViewState(); }));
    // An empty tween serves as a timer of 0.275 seconds, because the bounce completes only after
    // the way back.
    if (atPeak) tweens.Add(Tweens::Value(Owner(), 0, 1, BOUNCE_TIME, [](float) {})->SetOnComplete(std::move(atPeak)));
}

// At share 1 the light has opacity 0.8 and scale 1.1, and the prize scale 1.2.
void RewardStarburst::Swell(float share) {
    starburst->SetTint({1, 1, 1, 0.8f * share});
    starburst->Transform().SetScale(Vector2{1, 1} * (1 + 0.1f * share));
    reward->Transform().SetScale(Vector2{1, 1} * (1 + 0.2f * share));
}
