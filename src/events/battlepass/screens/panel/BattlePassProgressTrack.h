// The road of the season pass from one step to the next, and the points that its step takes.
#pragma once
#include "engine/objects/Component.h"

class Text;

namespace View {

class BattlePassProgressTrack : public Component {
public:
    void SetMilestoneStartIndex(int points);
    // From the upper end on.
    void SetFillPercentage(float percentage);
    // After the last step there is none.
    void HideRoad();

private:
    friend struct Describe<BattlePassProgressTrack>;

    Ref<SceneObject> road;
    Ref<SceneObject> fillProgress;
    Ref<Text> milestoneIndex;
};

}
