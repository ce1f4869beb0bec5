// A picture with its corners cut round, each by a radius of its own.
#pragma once
#include "ui/graphics/ImageExtender.h"

class RoundedCornerImage : public ImageExtender {
public:
    void BuildMesh(Mesh& mesh) override;

private:
    friend struct Describe<RoundedCornerImage>;

    float topLeftRadius = 0;
    float topRightRadius = 0;
    float bottomLeftRadius = 0;
    float bottomRightRadius = 0;
    int cornerSegments = 8;
};
