// An expert as the icon of a reward: the card, or a sign for any expert.
#pragma once
#include "lobby/experts/screens/cards/ExpertMenuItem.h"

class ExpertMenuIconDisplay : public Component {
public:
    ExpertMenuItem& InitializeExpertMenuItemIcon(ExpertOptionsData options, ExpertMenuItem::ExpertRow expert);
    SceneObject& InitializeExpertMenuDefaultIcon();
    void SetOnClickToTriggerExpertInfo() { expertMenuItem->SetOnClickToShowExpertInfo(); }

private:
    friend struct Describe<ExpertMenuIconDisplay>;

    Ref<ExpertMenuItem> expertMenuItem;
    Ref<SceneObject> expertDefaultIcon;
};
