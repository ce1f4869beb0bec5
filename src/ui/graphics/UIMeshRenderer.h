// A free shape of points and triangles. A point without a colour has the graphic's own; a triangle that names a point
// which isn't there is left out.
#pragma once
#include "engine/graphics/Graphic.h"

class UIMeshRenderer : public Graphic {
public:
    // More points behind those of the template; their triangles count from the first point of all.
    void SetExtraMeshData(std::vector<Vector2> morePoints, std::vector<int> moreTriangles,
                          std::vector<Color> moreColors);

    void BuildMesh(Mesh& mesh) override;

private:
    friend struct Describe<UIMeshRenderer>;

    std::vector<float> points; // x y x y ...
    std::vector<Color> colors;
    std::vector<int> triangles;
    std::vector<Vector2> extraPoints;
    std::vector<Color> extraColors;
    std::vector<int> extraTriangles;
};
