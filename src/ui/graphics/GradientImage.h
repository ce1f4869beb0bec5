// A strip whose colours follow a gradient, from below or from the left. It reaches from the first key to the last.
#pragma once
#include "engine/values/Gradient.h"
#include "ui/graphics/ImageExtender.h"

class GradientImage : public ImageExtender {
public:
    ::Gradient const& Gradient() const { return gradient; }
    void SetGradient(::Gradient to);
    void LerpGradient(::Gradient const& start, ::Gradient const& end, float lerp);

    void BuildMesh(Mesh& mesh) override;

private:
    friend struct Describe<GradientImage>;

    bool orientationTop = false; // begins at the far end
    bool horizontal = false;
    ::Gradient gradient;
};
