// What the season pass pays again and again after its last step.
#pragma once
#include "engine/objects/Component.h"
#include "rewards/records/ItemAmount.h"

class Text;

namespace View {
class ItemDisplayWithText;

class BattlePassProgressTrackRepeatingReward : public Component {
public:
    // So many points towards the next time. Several may wait.
    void Initialize(Model::ItemAmount const& item, int progress, int perReward);

private:
    friend struct Describe<BattlePassProgressTrackRepeatingReward>;

    Ref<ItemDisplayWithText> reward;
    Ref<SceneObject> attention;
    Ref<SceneObject> fillProgress;
    Ref<Text> progress;
    Ref<Text> description;
};

}
