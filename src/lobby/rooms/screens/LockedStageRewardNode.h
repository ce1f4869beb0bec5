// One milestone on a room's track: its first reward, and the points that it takes.
#pragma once
#include "engine/objects/Component.h"
#include "rewards/records/RewardTrack.h"

class ItemAmountDisplay;
class Text;

namespace View {

class LockedStageRewardNode : public Component {
public:
    // A line leads on to the next node.
    void Show(Model::RewardTrackMilestone const& milestone, bool withLine);

private:
    friend struct Describe<LockedStageRewardNode>;

    Ref<ItemAmountDisplay> itemAmountDisplay;
    Ref<Text> pointsText;
    Ref<SceneObject> line;
};

}
