// A regular polygon that fills its rectangle, in one colour or in one for each side.
#pragma once
#include "engine/graphics/Graphic.h"

class UIPolygon : public Graphic {
public:
    void BuildMesh(Mesh& mesh) override;

private:
    friend struct Describe<UIPolygon>;

    float rotation = 0; // radians, clockwise from the top
    int numberOfSides = 3;
    std::vector<Color> perTriangleColors; // counts only with a colour for every side
};
