/*
 * Changes single parts of a placement by reading the whole value, replacing one coordinate and
 * writing it back, so the other one stays. The mesh functions only add triangles by index: the
 * caller must lay out the vertices in the order each function expects, and strips and grids count
 * from vertex 0 of the mesh.
 */
#include "core/scene/LayoutExtensions.h"

#include "engine/layout/Canvas.h"
#include "engine/objects/SceneObject.h"

#include <numbers>

void TransformExtensions::SetPositionX(RectTransform& t, float x) { t.SetPosition({x, t.Position().y}); }
void TransformExtensions::SetPositionY(RectTransform& t, float y) { t.SetPosition({t.Position().x, y}); }
void TransformExtensions::SetLocalPositionX(RectTransform& t, float x) { t.SetLocalPosition({x, t.LocalPosition().y}); }
void TransformExtensions::SetLocalPositionY(RectTransform& t, float y) { t.SetLocalPosition({t.LocalPosition().x, y}); }
void TransformExtensions::SetLocalScaleX(RectTransform& t, float x) { t.SetScale({x, t.Scale().y}); }
void TransformExtensions::SetLocalScaleY(RectTransform& t, float y) { t.SetScale({t.Scale().x, y}); }
void TransformExtensions::AddLocalScaleXY(RectTransform& t, float step) { t.SetScale(t.Scale() + Vector2{step, step}); }

void TransformExtensions::DestroyAllChildren(SceneObject& object) {
    // Children destroyed earlier in the same frame are still in the list, hence the test.
    for (std::size_t i = 0; i < object.ChildCount(); ++i)
        if (!object.Child(i).Destroyed()) Destroy(object.Child(i));
}

std::string TransformExtensions::GetPathInHierarchy(SceneObject const& object) { return object.Path(); }

Canvas& SceneObjectExtensions::AddCanvasAndInheritShaderChannels(SceneObject& object) {
    return object.GetOrAdd<Canvas>();
}

void LayoutRectExtensions::SetPosition(RectTransform& rect, UIPosition const& position) {
    rect.SetAnchors(position.anchorMin, position.anchorMax);
    rect.SetAnchoredPosition(position.anchoredPosition);
    rect.SetSizeDelta(position.sizeDelta);
}

Vector2 LayoutRectExtensions::GetLocalPosition(RectTransform const& transformA, RectTransform const& transformB) {
    // Under one parent both local positions are in the same space and can be subtracted. Otherwise
    // B's world position is converted into A's space.
    if (transformA.Owner().Parent() == transformB.Owner().Parent())
        return transformB.LocalPosition() - transformA.LocalPosition();
    return transformA.FromWorld(transformB.Position());
}

// The flags come height first, unlike the x and y of `dimensions`. With neither set, the size
// isn't written at all.
void LayoutRectExtensions::FitDimensions(RectTransform& rect, Vector2 dimensions, bool fitHeight, bool fitWidth) {
    Vector2 const now = rect.SizeDelta();
    if (fitHeight || fitWidth) rect.SetSizeDelta({fitWidth ? dimensions.x : now.x, fitHeight ? dimensions.y : now.y});
}

// Both anchors get the same x, so they no longer span any width; the y values stay.
void LayoutRectExtensions::SetAnchorXs(RectTransform& rect, float x) {
    rect.SetAnchors({x, rect.AnchorMin().y}, {x, rect.AnchorMax().y});
    rect.SetPivot({x, rect.Pivot().y});
}

void LayoutRectExtensions::SetAnchorYs(RectTransform& rect, float y) {
    rect.SetAnchors({rect.AnchorMin().x, y}, {rect.AnchorMax().x, y});
    rect.SetPivot({rect.Pivot().x, y});
}

void LayoutRectExtensions::SetSizeDeltaX(RectTransform& rect, float x) { rect.SetSizeDelta({x, rect.SizeDelta().y}); }
void LayoutRectExtensions::SetSizeDeltaY(RectTransform& rect, float y) { rect.SetSizeDelta({rect.SizeDelta().x, y}); }
void LayoutRectExtensions::SetAnchoredPositionX(RectTransform& rect, float x) {
    rect.SetAnchoredPosition({x, rect.AnchoredPosition().y});
}
void LayoutRectExtensions::SetAnchoredPositionY(RectTransform& rect, float y) {
    rect.SetAnchoredPosition({rect.AnchoredPosition().x, y});
}

Vector2 VectorExtensions::DegreesToVector2(float degrees) {
    return RadiansToVector2(degrees * std::numbers::pi_v<float> / 180);
}
// Sine comes first because the angle is counted clockwise from up: pi / 2 gives (1, 0).
Vector2 VectorExtensions::RadiansToVector2(float radians) { return {std::sin(radians), std::cos(radians)}; }

// The corners must go round the quad in order; the two triangles share the edge from `index2` to
// `index4`.
void MeshBuilderExtensions::AddQuadTriangles(Mesh& mesh, std::uint32_t index1, std::uint32_t index2,
                                             std::uint32_t index3, std::uint32_t index4) {
    mesh.AddTriangle(index2, index3, index4);
    mesh.AddTriangle(index4, index1, index2);
}

// From 0 with `count` 2 the quads use vertices 0 to 3 and 1 to 4, so `count` + 3 vertices are
// needed.
void MeshBuilderExtensions::AddQuadTriangles(Mesh& mesh, std::uint32_t startIndex, int count) {
    for (std::uint32_t v = startIndex; count > 0; ++v, --count) AddQuadTriangles(mesh, v, v + 1, v + 2, v + 3);
}

// Neighbouring quads share a pair, hence the step of 2. Two quads use vertices 0 to 5, and in
// general 2 * `numQuads` + 2 must exist.
void MeshBuilderExtensions::AddTriangleStrip(Mesh& mesh, int numQuads) {
    for (std::uint32_t v = 0; numQuads > 0; v += 2, --numQuads) {
        mesh.AddTriangle(v, v + 1, v + 3);
        mesh.AddTriangle(v, v + 2, v + 3);
    }
}

void MeshBuilderExtensions::AddGridIndices(Mesh& mesh, int horizontalSections, int verticalSections) {
    for (int row = 0; row < verticalSections; ++row)
        for (int column = 0; column < horizontalSections; ++column) {
            // The row width is the number of sections plus one. With 2 sections across, the cell
            // at row 1, column 0 has `below` 3 and `above` 6.
            auto const below = static_cast<std::uint32_t>(row * (horizontalSections + 1) + column);
            std::uint32_t const above = below + static_cast<std::uint32_t>(horizontalSections) + 1;
            // Picks the diagonal: from `below` to `above + 1` when exactly one of the two tests
            // holds, or else from `below + 1` to `above`.
            bool const rising = (column > horizontalSections / 2) != (row > verticalSections / 2);
            mesh.AddTriangle(below, below + 1, rising ? above + 1 : above);
            if (rising)
                mesh.AddTriangle(below, above, above + 1);
            else
                mesh.AddTriangle(above, below + 1, above + 1);
        }
}
