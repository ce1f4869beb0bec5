// Where gems are shown singly, makes one gem out of a picture of several.
#pragma once
#include "engine/objects/SceneObject.h"

template <class T> struct Describe;

class MultiGemIconHider : public Component {
public:
    void Awake() override;

private:
    friend struct Describe<MultiGemIconHider>;

    std::vector<Ref<SceneObject>> iconsToHide;
    Ref<SceneObject> iconToCentre;
};
