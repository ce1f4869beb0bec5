// Stands in place of the name on the stage of a live event. Beside the name it has the time that is left, and a button
// that leads to the event's page.
#pragma once
#include "engine/objects/Component.h"

class Image;
class JButton;
class Text;
namespace Model {
struct Stage;
}
namespace View {
class SimpleClock;
}

class ThemedStageInfo : public Component {
public:
    // False on a stage of the campaign, which has none.
    bool UpdateForStage(Model::Stage const& stage, int userLevel);

private:
    friend struct Describe<ThemedStageInfo>;

    Ref<JButton> eventPanelButton;
    Ref<Image> eventPanelButtonIcon;
    Ref<Text> titleText;
    Ref<View::SimpleClock> timer;
};
