// Colours the graphic beside it along a gradient, from its left to its right edge or from its upper to its lower one.
//
//     <Image sprite="panels/plain" type="Sliced"/> <GradientEffect gradient="sunset"/>
#pragma once
#include "engine/graphics/Graphic.h"
#include "engine/values/Gradient.h"

class GradientEffect : public Component, public IMeshEffect {
public:
    Gradient const& Colors() const { return gradient; }
    void SetColors(Gradient to);
    void SetHorizontal(bool on);

    void ModifyMesh(Mesh& mesh) override;

    void OnEnable() override { MarkGraphicDirty(); }
    void OnDisable() override { MarkGraphicDirty(); }
    void FieldsChanged() override { MarkGraphicDirty(); }

private:
    friend struct Describe<GradientEffect>;
    void MarkGraphicDirty();

    Gradient gradient;
    bool horizontal = false;
};
