// Holds a rectangle in another place for as long as it is enabled.
#pragma once
#include "engine/objects/SceneObject.h"

template <class T> struct Describe;

class AnchoredPositionSetter : public Component {
public:
    void SetAnchoredPostion(Vector2 position);

    void Awake() override { cachedAnchoredPosition = rectTransform->Transform().AnchoredPosition(); }
    void OnEnable() override { SetAnchoredPostion(newAnchoredPosition); }
    void OnDisable() override { SetAnchoredPostion(cachedAnchoredPosition); }

private:
    friend struct Describe<AnchoredPositionSetter>;

    Ref<SceneObject> rectTransform;
    Vector2 newAnchoredPosition;
    Vector2 cachedAnchoredPosition;
};
