// Takes the width or the height of another rectangle, once that has been laid out.
#pragma once
#include "engine/objects/SceneObject.h"

template <class T> struct Describe;

class SizeFitter : public Component {
public:
    void OnEnable() override;

private:
    friend struct Describe<SizeFitter>;

    Ref<SceneObject> referenceTransform;
    bool fitHeight = false;
    bool fitWidth = false;
};
