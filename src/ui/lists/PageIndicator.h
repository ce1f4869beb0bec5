// One dot below a carousel; the dot of the page that is shown is lit.
#pragma once
#include "engine/objects/SceneObject.h"

template <class T> struct Describe;

class PageIndicator : public Component {
public:
    void Toggle(bool active) { onIndicator->SetActive(active); }

private:
    friend struct Describe<PageIndicator>;

    Ref<SceneObject> onIndicator;
};
