// Colours every line of the text beside it from a lower colour to an upper one.
#pragma once
#include "engine/graphics/MeshEffect.h"

class GradientText : public MeshEffect {
public:
    void ModifyMesh(Mesh& mesh) override;

private:
    friend struct Describe<GradientText>;

    Color topColor;
    Color bottomColor{0, 0, 0, 1};
};
