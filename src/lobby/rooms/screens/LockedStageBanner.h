// An open room on the home panel: the way to its next reward, and the time that is left.
#pragma once
#include "core/Callback.h"
#include "engine/assets/AssetTable.h"
#include "engine/objects/Component.h"

class Image;
class JButton;
class ProgressBar;
class Text;
namespace Model {
class LockedStageController;
}

namespace View {

class SimpleClock;

class LockedStageBanner : public Component {
public:
    void Show(Model::LockedStageController const& room, Callback onRelock, Callback goToRoom);

private:
    friend struct Describe<LockedStageBanner>;
    void ShowExpiry(Model::LockedStageController const& room, Callback onRelock);

    Ref<JButton> button;
    std::shared_ptr<SpriteDictionary const> emblems;
    Ref<Image> emblem;
    Ref<Text> title;
    Ref<SceneObject> roomInProgress;
    Ref<SceneObject> roomHasReward;
    Ref<ProgressBar> progress;
    Ref<SimpleClock> timeUntilExpiry;
};

}
