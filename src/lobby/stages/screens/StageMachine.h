// The capsule machine of the stage in view: the way to it on the stage's picture, and its screen over the page.
#pragma once
#include "engine/objects/Component.h"

#include <memory>

template <class T> struct Describe;
namespace Model {
struct Stage;
}
namespace View {
class StageVedodovurEntranceView;
class StageVedodovurMachineController;
}

class StageMachine : public Component {
public:
    // A swipe that begins on the way to the machine turns the stages, too.
    void Awake() override;
    void Initialize(std::shared_ptr<Model::Stage const> const& shown);
    bool IsOpen() const;
    // Who leaves the page leaves the machine.
    void Hide();

private:
    friend struct Describe<StageMachine>;
    void Open();

    Ref<SceneObject> carousel;
    Ref<View::StageVedodovurEntranceView> entranceView;
    Ref<View::StageVedodovurMachineController> machineController;
    std::shared_ptr<Model::Stage const> stage;
};
