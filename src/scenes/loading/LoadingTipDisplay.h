// A tip for the player's level, and another every few seconds.
#pragma once
#include "engine/frame/Routine.h"
#include "engine/objects/Component.h"

#include <string>

template <class T> struct Describe;
class Image;
class Text;

class LoadingTipDisplay : public Component {
public:
    // Does nothing while it runs.
    void StartDisplay();
    void StopDisplay();

private:
    friend struct Describe<LoadingTipDisplay>;

    Routine Cycle();
    void ShowAnotherTip();

    Ref<SceneObject> card; // hidden until there is a tip
    Ref<Image> icon;
    Ref<Text> tipsText;
    std::string lastLoadingTip;
    std::optional<RoutineHandle> tipsUpdateRoutine;
};
