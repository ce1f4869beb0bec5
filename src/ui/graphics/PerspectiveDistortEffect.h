// Squeezes the graphic beside it toward a trapezoid. With the pivot in the middle, a factor f for the top or the bottom
// narrows that edge to 1 - 2f; the factor of a side shortens the opposite edge.
#pragma once
#include "engine/graphics/MeshEffect.h"

class PerspectiveDistortEffect : public MeshEffect {
public:
    void ModifyMesh(Mesh& mesh) override;

private:
    friend struct Describe<PerspectiveDistortEffect>;

    float topDistortFactor = 0;
    float bottomDistortFactor = 0;
    float rightDistortFactor = 0;
    float leftDistortFactor = 0;
};
