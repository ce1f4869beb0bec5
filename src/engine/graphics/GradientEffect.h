// Colours the graphic beside it along a gradient, from its left to its right edge or from its upper to its lower one.
//
//     <Image sprite="panels/plain" type="Sliced"/> <GradientEffect gradient="sunset"/>
#pragma once
#include "engine/graphics/MeshEffect.h"
#include "engine/values/Gradient.h"

class GradientEffect : public MeshEffect {
public:
    Gradient const& Colors() const { return gradient; }
    void SetColors(Gradient to);
    void SetHorizontal(bool on);

    void ModifyMesh(Mesh& mesh) override;

private:
    friend struct Describe<GradientEffect>;

    Gradient gradient;
    bool horizontal = false;
};
