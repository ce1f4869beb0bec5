/*
 * Turns plain lists of coordinates, colours and corner indexes into a mesh. The template's points
 * and triangles go in first, then those given at run time, and both pass through the same two
 * helpers.
 */
#include "ui/graphics/UIMeshRenderer.h"

#include "engine/assets/Registered.h"
#include "engine/graphics/GraphicFields.h"

template <> struct Describe<UIMeshRenderer> {
    using Base = Graphic;
    static constexpr std::string_view name = "UIMeshRenderer";
    static constexpr FieldList fields{Member<&UIMeshRenderer::points>, Member<&UIMeshRenderer::colors>,
                                      Member<&UIMeshRenderer::triangles>};
};
template struct Registered<UIMeshRenderer>;

// Replaces any earlier extra data as a whole; empty lists take it away again.
void UIMeshRenderer::SetExtraMeshData(std::vector<Vector2> morePoints, std::vector<int> moreTriangles,
                                      std::vector<Color> moreColors) {
    extraPoints = std::move(morePoints);
    extraTriangles = std::move(moreTriangles);
    extraColors = std::move(moreColors);
    MarkDirty();
}

void UIMeshRenderer::BuildMesh(Mesh& mesh) {
    auto const addPoint = [&](Vector2 point, std::vector<Color> const& shades, std::size_t index) {
        // A point's own colour is multiplied by the graphic's, so tinting or fading the graphic
        // reaches every point.
        mesh.AddVertex({point.x, point.y, 0}, (index < shades.size() ? shades[index] * color : color).ToBytes());
    };
    auto const addTriangles = [&](std::vector<int> const& corners) {
        // One or two indexes left over at the end are ignored: 7 of them make two triangles.
        for (std::size_t i = 0; i + 2 < corners.size(); i += 3) {
            // A negative index becomes a huge unsigned number, so the upper bound below rejects it
            // as well.
            auto const a = std::uint32_t(corners[i]), b = std::uint32_t(corners[i + 1]),
                       c = std::uint32_t(corners[i + 2]);
            if (std::max({a, b, c}) < mesh.VertexCount()) mesh.AddTriangle(a, b, c);
        }
    };
    // An x without its y is dropped: 5 numbers make two points.
    for (std::size_t i = 0; i < points.size() / 2; ++i) addPoint({points[2 * i], points[2 * i + 1]}, colors, i);
    // This comes before the extra points are added, so a triangle of the template can't reach
    // them.
    addTriangles(triangles);
    for (std::size_t i = 0; i < extraPoints.size(); ++i) addPoint(extraPoints[i], extraColors, i);
    addTriangles(extraTriangles);
}
