// The stars that the player has earned on a stage, the way to the next one, and a word on how they are earned.
#pragma once
#include "core/Callback.h"
#include "engine/objects/Component.h"
#include "engine/values/Describe.h"

class JButton;
class ProgressBar;
class Text;
namespace Model {
struct Stage;
}

namespace View {

class StageMasteryView : public Component {
public:
    // Without `show` it stays hidden for good.
    void Initialize(bool show, Callback onPopupToggled);
    void UpdateStageMasteryStars(bool unlocked, Model::Stage const& stage);
    void ToggleStageMasteryPopup();

private:
    friend struct Describe<StageMasteryView>;

    Ref<SceneObject> starsSection;
    std::vector<Ref<SceneObject>> stars;
    Ref<SceneObject> popup;
    Ref<JButton> popupButton;
    Ref<Text> popupText;
    Ref<ProgressBar> progressBar;
    Callback updatePopupOverlay;
    bool hasInitialized = false;
};

}
