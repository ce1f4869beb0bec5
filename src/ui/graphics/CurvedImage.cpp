/*
 * Draws the picture on a grid bent between four Bézier edges. Corners are stored as offsets from
 * the rectangle's own corners, with tangents relative to them, so the shape follows when the
 * rectangle moves or grows. BuildMesh asks PointAt for each grid point, and PointAt blends the
 * four edges that OnEdge computes. Setters mark the image dirty so that the mesh is built again.
 */
#include "ui/graphics/CurvedImage.h"

#include "core/numbers/MathTools.h"
#include "core/scene/LayoutExtensions.h"
#include "engine/assets/Registered.h"
#include "engine/graphics/ImageFields.h"

// In a template: offset, inTangent and outTangent of each corner, 24 numbers in all.
template <> struct TemplateValue<CurvedImage::Corners> {
    static void Read(CurvedImage::Corners& place, TemplateSource const& from) {
        std::array<float, 24> numbers{};
        TemplateText::Numbers(from, numbers);
        // Six numbers fill one corner, in the order of Corners, so the top right corner starts at
        // the seventh.
        for (float const* next = numbers.data(); auto& corner : place) {
            corner = {{next[0], next[1]}, {next[2], next[3]}, {next[4], next[5]}};
            next += 6;
        }
    }
};

template <> struct Describe<CurvedImage> {
    using Base = Image;
    static constexpr std::string_view name = "CurvedImage";
    static constexpr FieldList fields{Member<&CurvedImage::verticalSections>, Member<&CurvedImage::horizontalSections>,
                                      Member<&CurvedImage::corners>};
};
template struct Registered<CurvedImage>;

Vector2 CurvedImage::GetPosition(std::size_t index) const {
    static constexpr std::array<Vector2, 4> sides{{{0, 1}, {1, 1}, {1, 0}, {0, 0}}};
    Rect const& place = Transform().Rectangle();
    return place.Min() + place.Size() * sides.at(index) + corners[index].offset;
}

void CurvedImage::SetPosition(std::size_t index, Vector2 position) {
    // Only the difference is added, as the offset doesn't include the rectangle's corner. If the
    // corner is at x 100 and should be at 130, its offset grows by 30.
    corners.at(index).offset += position - GetPosition(index);
    MarkDirty();
}

void CurvedImage::SetInTangent(std::size_t index, Vector2 point) {
    // The point handed in lies opposite the curve's control point: this stores corner minus point,
    // and OnEdge adds the result to the corner. GetInTangent undoes the same subtraction, so the
    // two must change together.
    corners.at(index).inTangent = GetPosition(index) - point;
    MarkDirty();
}

void CurvedImage::SetOutTangent(std::size_t index, Vector2 point) {
    corners.at(index).outTangent = point - GetPosition(index);
    MarkDirty();
}

void CurvedImage::SetCornerInfo(Corners const& to) {
    corners = to;
    MarkDirty();
}

Vector2 CurvedImage::OnEdge(std::size_t from, float way) const {
    // The edge after the last corner leads back to the first, which closes the outline.
    std::size_t const to = (from + 1) % corners.size();
    Vector2 const start = GetPosition(from), end = GetPosition(to);
    return MathTools::Calculate2DBezierPoint(way, start, start + corners[from].inTangent, end - corners[to].outTangent,
                                             end);
}

Vector2 CurvedImage::PointAt(float right, float down) const {
    Vector2 const onTop = OnEdge(0, right), onRight = OnEdge(1, down);
    // The bottom edge runs from right to left and the left edge upwards, so their way is reversed:
    // a point at right 0.25 is at 0.75 of the bottom edge.
    Vector2 const onBottom = OnEdge(2, 1 - right), onLeft = OnEdge(3, 1 - down);
    // Border points are taken straight from their curve. The average below would put them halfway
    // between the curve and the straight line joining the corners.
    if (right == 0) return onLeft;
    if (down == 0) return onTop;
    if (right == 1) return onRight;
    if (down == 1) return onBottom;
    return (Lerp(onTop, onBottom, down) + Lerp(onLeft, onRight, right)) / 2;
}

void CurvedImage::BuildMesh(Mesh& mesh) {
    // At least one section each way, which also keeps the divisions below from dividing by zero.
    // Two columns and three rows give 3 by 4 vertices.
    int const rows = std::max(verticalSections, 1), columns = std::max(horizontalSections, 1);
    Rect const uv = ShownSprite() ? ShownSprite()->OuterUv() : Rect{};
    for (int row = 0; row <= rows; ++row)
        for (int column = 0; column <= columns; ++column) {
            float const right = float(column) / float(columns), down = float(row) / float(rows);
            Vector2 const point = PointAt(right, down);
            mesh.AddVertex({point.x, point.y, 0}, color.ToBytes(),
                           {uv.x + right * uv.width, uv.y + (1 - down) * uv.height, 0, 0});
        }
    MeshBuilderExtensions::AddGridIndices(mesh, columns, rows);
}
