// What stands below the picture of a stage that is still locked: its level, and the gift that waits there.
#pragma once
#include "engine/objects/Component.h"
#include "engine/values/Describe.h"

class ItemAmountDisplay;
class Text;
namespace Model {
struct Stage;
}

class StageLockedSection : public Component {
public:
    void Show(Model::Stage const& stage);

private:
    friend struct Describe<StageLockedSection>;

    Ref<Text> levelText;
    Ref<SceneObject> rewardSection;
    Ref<ItemAmountDisplay> rewardDisplay;
};
