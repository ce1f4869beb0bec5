// Gives its object the size that its content wants: a panel as high as its list, a badge as wide as its text.
#pragma once
#include "engine/layout/ILayoutArranger.h"
#include "engine/objects/Component.h"

template <class T> struct Describe;

enum class Fit { None, Min, Preferred };

class ContentSizeFitter : public Component, public ILayoutArranger {
public:
    void SetFit(Fit toWidth, Fit toHeight);
    void ArrangeSelf(Axis axis) override;
    bool FollowsContent(Axis axis) const override { return FitOf(axis) != Fit::None; }

    void OnEnable() override;
    void FieldsChanged() override { OnEnable(); }

private:
    friend struct Describe<ContentSizeFitter>;
    Fit FitOf(Axis axis) const { return axis == Axis::Horizontal ? width : height; }

    Fit width = Fit::None;
    Fit height = Fit::None;
};
