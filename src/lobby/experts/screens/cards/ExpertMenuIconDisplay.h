// An expert as the icon of a reward: the card, or a sign for any expert.
#pragma once
#include "lobby/experts/screens/cards/ExpertMenuItem.h"

class ExpertMenuIconDisplay : public Component {
public:
    ExpertMenuItem& InitializeExpertMenuItemIcon(ExpertOptionsData options, ExpertMenuItem::ExpertRow expert);
    SceneObject& InitializeExpertMenuDefaultIcon();
    void SetOnClickToTriggerExpertInfo() { expertMenuItem->SetOnClickToShowExpertInfo(); }
    // For the icon of any item: who taps an expert reads about him, where that is switched on.
    static void LetExpertTellAboutHimself(SceneObject* icon);

private:
    friend struct Describe<ExpertMenuIconDisplay>;

    Ref<ExpertMenuItem> expertMenuItem;
    Ref<SceneObject> expertDefaultIcon;
};
