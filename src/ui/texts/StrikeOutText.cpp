/*
 * Draws one slanting line through the bounds it is given, as three strips between four parallel
 * edges.
 */
#include "ui/texts/StrikeOutText.h"

void StrikeOutText::SetBounds(Rect const& to) {
    if (std::exchange(textBounds, to) != to) MarkDirty();
}

void StrikeOutText::BuildMesh(Mesh& mesh) {
    // Bounds from (0, 0) to (100, 20) give a line from (-2, 4) to (102, 16).
    Vector2 const start = textBounds.Min() - overhang;
    Vector2 const end = textBounds.Max() + overhang;
    Vector2 const way = end - start;
    if (textBounds.Empty() || way.Length() == 0) return;
    Vector2 const across = Vector2{-way.y, way.x} / way.Length();

    float const outer = lineWidth / 2;
    float const inner = outer - softEdge;
    // With outer 1.75 and inner 1 the colour is full up to 1 from the middle and fades to clear at
    // 1.75.
    for (float const side : {-outer, -inner, inner, outer}) {
        Color32 const shade = (std::abs(side) == outer ? color.WithAlpha(0) : color).ToBytes();
        for (Vector2 const point : {start + across * side, end + across * side})
            mesh.AddVertex({point.x, point.y, 0}, shade);
    }
    for (std::uint32_t first = 0; first < 6; first += 2) {
        mesh.AddTriangle(first, first + 1, first + 3);
        mesh.AddTriangle(first + 3, first + 2, first);
    }
}
