// Says why an expert can't help just now: resting, or away on a mission.
#pragma once
#include "engine/objects/Component.h"

template <class T> struct Describe;

class ExpertTimerIconDisplay : public Component {
public:
    void InitializeAsExpertTimer() { Show(true, false); }
    void InitializeAsExperditionsTimer() { Show(false, true); }
    void DisableTimerIcons() { Show(false, false); }

private:
    friend struct Describe<ExpertTimerIconDisplay>;

    void Show(bool resting, bool away);

    Ref<SceneObject> expertTimerIcon;
    Ref<SceneObject> experditionsTimerIcon;
};
