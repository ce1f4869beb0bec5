// Keeps the shape of its object: one side follows the other, or the whole fits into its parent or covers it.
#pragma once
#include "engine/layout/ILayoutArranger.h"
#include "engine/objects/Component.h"

template <class T> struct Describe;

enum class AspectMode { None, WidthControlsHeight, HeightControlsWidth, FitInParent, CoverParent };

class AspectFitter : public Component, public ILayoutArranger {
public:
    void SetMode(AspectMode to);
    // Width divided by height.
    void SetRatio(float to);
    void ArrangeSelf(Axis axis) override;

    void OnEnable() override;
    void OnParentChanged() override { OnEnable(); }
    void FieldsChanged() override { OnEnable(); }

private:
    friend struct Describe<AspectFitter>;
    void FillParent();

    AspectMode mode = AspectMode::None;
    float ratio = 1;
};
