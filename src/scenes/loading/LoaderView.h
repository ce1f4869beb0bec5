// The bar of the scene that shows between two others. It never moves back.
#pragma once
#include "engine/objects/Component.h"

template <class T> struct Describe;
class CanvasGroup;
class LoadingComponents;
class Text;

class LoaderView : public Component {
public:
    void Start() override;
    void Update() override;

private:
    friend struct Describe<LoaderView>;

    Ref<CanvasGroup> content;
    Ref<LoadingComponents> loadingComponents;
    Ref<Text> appVersionId;
    float secondsShown = 0;
    float lastKnownLoadProgress = 0;
};
