// Switches its content off while its rectangle is scrolled out of the mask above it.
#pragma once
#include "engine/graphics/RectMask.h"
#include "engine/objects/SceneObject.h"

class CullOptimizer : public Component, public IClippable {
public:
    void Start() override { visible = content->ActiveSelf(); }
    void OnEnable() override { RecalculateClipping(); }
    void OnDisable() override { RegisterWith(nullptr); }
    void OnParentChanged() override { RecalculateClipping(); }
    // Objects can't be switched while the frame is drawn, so that waits until here.
    void Update() override;

    void Cull(Rect const& area, bool valid) override;
    void RecalculateClipping() override { RegisterWith(ActiveAndEnabled() ? RectMask::Above(Owner()) : nullptr); }

private:
    friend struct Describe<CullOptimizer>;
    void RegisterWith(RectMask* mask);

    Ref<SceneObject> content;
    Ref<RectMask> parentRectMask;
    bool visible = true;
    bool stateChanged = false;
};
