// The lobby's way to the leagues. An arrow says whether the player has climbed or fallen since he last looked.
#pragma once
#include "core/Callback.h"
#include "engine/objects/Component.h"
#include "engine/values/Describe.h"
#include "events/leagues/LeagueDisplayData.h"

class JButton;

class LeaguesButton : public Component {
public:
    void Initialize(Callback clickAction);
    void HideRankArrows();
    // None: nothing is known yet.
    void UpdateRankArrows(LeaguesHelper::LeagueDisplayData const* standings);

private:
    friend struct Describe<LeaguesButton>;

    Ref<JButton> button;
    Ref<SceneObject> rankUpIcon;
    Ref<SceneObject> rankDownIcon;
};
