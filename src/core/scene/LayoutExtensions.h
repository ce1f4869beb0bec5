// Small moves that the engine's own objects don't have: one coordinate at a time, a whole placement at once,
// directions, and triangles for pictures that build their own mesh.
#pragma once
#include "engine/graphics/Mesh.h"
#include "engine/objects/RectTransform.h"
#include "engine/values/Describe.h"

#include <string>

class Canvas;
class SceneObject;

namespace TransformExtensions {

void SetPositionX(RectTransform& transform, float x);
void SetPositionY(RectTransform& transform, float y);
void SetLocalPositionX(RectTransform& transform, float x);
void SetLocalPositionY(RectTransform& transform, float y);
void SetLocalScaleX(RectTransform& transform, float x);
void SetLocalScaleY(RectTransform& transform, float y);
void AddLocalScaleXY(RectTransform& transform, float step);
// They are listed until the frame ends.
void DestroyAllChildren(SceneObject& object);
// "/Root/Panel/Label"
std::string GetPathInHierarchy(SceneObject const& object);
}

namespace SceneObjectExtensions {

// The object's own canvas, made when it has none.
Canvas& AddCanvasAndInheritShaderChannels(SceneObject& object);
}

// A placement that a template gives a name.
struct UIPosition {
    std::string name;
    Vector2 sizeDelta;
    Vector2 anchoredPosition;
    Vector2 anchorMin;
    Vector2 anchorMax;
};
template <> struct Describe<UIPosition> {
    static constexpr std::string_view name = "UIPosition";
    static constexpr FieldList fields{
        Member<&UIPosition::name>,      Member<&UIPosition::sizeDelta>, Member<&UIPosition::anchoredPosition>,
        Member<&UIPosition::anchorMin>, Member<&UIPosition::anchorMax>,
    };
};

namespace LayoutRectExtensions {

void SetPosition(RectTransform& rect, UIPosition const& position);
// How far the pivot of B is from A's, as A sees it.
Vector2 GetLocalPosition(RectTransform const& transformA, RectTransform const& transformB);
void FitDimensions(RectTransform& rect, Vector2 dimensions, bool fitHeight, bool fitWidth);
inline Vector2 GetDimensions(RectTransform const& rect) { return rect.Size(); }

// Both anchors and the pivot.
void SetAnchorXs(RectTransform& rect, float x);
void SetAnchorYs(RectTransform& rect, float y);
void SetSizeDeltaX(RectTransform& rect, float x);
void SetSizeDeltaY(RectTransform& rect, float y);
void SetAnchoredPositionX(RectTransform& rect, float x);
void SetAnchoredPositionY(RectTransform& rect, float y);
}
namespace RectTransformExtensions = LayoutRectExtensions;

namespace RectExtensions {
constexpr Vector2 GetSize(Rect const& rect) { return rect.Size(); }
}

namespace VectorExtensions {

// 0 degrees point up, 90 to the right.
Vector2 DegreesToVector2(float degrees);
Vector2 RadiansToVector2(float radians);
// Turned clockwise, as far as the direction is from pointing up.
constexpr Vector2 RotateByDirectionVector(Vector2 vector, Vector2 direction) {
    return {vector.x * direction.y + vector.y * direction.x, vector.y * direction.y - vector.x * direction.x};
}
constexpr Vector2 PerpendicularVector(Vector2 vector) { return {vector.y, -vector.x}; }
constexpr Rect ToRectFromMinMax(Vector4 corners) {
    return Rect::FromCorners({corners.x, corners.y}, {corners.z, corners.w});
}
}

// Triangles between vertices that are already there.
namespace MeshBuilderExtensions {

void AddQuadTriangles(Mesh& mesh, std::uint32_t index1, std::uint32_t index2, std::uint32_t index3,
                      std::uint32_t index4);
// The four vertices from `startIndex` on, and again from the next one on, `count` times.
void AddQuadTriangles(Mesh& mesh, std::uint32_t startIndex, int count);
// Vertices come in pairs.
void AddTriangleStrip(Mesh& mesh, int numQuads);
// Vertices come row by row, one more than there are sections. The diagonals lean toward the middle.
void AddGridIndices(Mesh& mesh, int horizontalSections, int verticalSections);
}

// The corners of a shape that is to be cut into triangles.
struct Triangulator {
    std::vector<Vector2> m_points;
};
