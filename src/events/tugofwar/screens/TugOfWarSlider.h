// The rope between the two teams. Its flag hangs nearer to the one that pulls harder.
#pragma once
#include "core/flow/EventListeningBehaviour.h"
#include "ui/tween/TweenCollection.h"

class Image;
class LiveCollectionEvent;
class Slider;

class TugOfWarSlider : public EventListeningBehaviour {
public:
    // The player's team stands on the left. Until anything is known of the scores there is no rope.
    void Initialize(std::shared_ptr<LiveCollectionEvent> const& event);
    void SetValue(float shareOfTeam);

private:
    friend struct Describe<TugOfWarSlider>;

    Ref<Slider> slider;
    std::vector<Ref<Image>> teamIcons;
    std::vector<Ref<Image>> opponentIcons;

    float pulledTo = 0.5f;
    RunningTween pull;
};
