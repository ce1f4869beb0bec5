/*
 * Builds the picture as a fan in place of the usual image mesh: a middle vertex, then one arc for
 * each corner. The arcs are added in clockwise order from the top right, and the triangles rely on
 * that order. Texture coordinates come from each vertex's position, so the corners are cut off and
 * the picture isn't bent.
 */
#include "ui/graphics/RoundedCornerImage.h"

#include "engine/assets/Registered.h"
#include "engine/graphics/ImageFields.h"

#include <numbers>

template <> struct Describe<RoundedCornerImage> {
    using Base = Image;
    static constexpr std::string_view name = "RoundedCornerImage";
    static constexpr FieldList fields{
        Member<&RoundedCornerImage::topLeftRadius>,    Member<&RoundedCornerImage::topRightRadius>,
        Member<&RoundedCornerImage::bottomLeftRadius>, Member<&RoundedCornerImage::bottomRightRadius>,
        Member<&RoundedCornerImage::cornerSegments>,
    };
};
template struct Registered<RoundedCornerImage>;

// One fan around the middle, so that the outline closes whatever the four radii are.
void RoundedCornerImage::BuildMesh(Mesh& mesh) {
    struct Corner {
        Vector2 side;
        float radius;
    };
    Corner const clockwise[]{
        {{1, 1}, topRightRadius}, {{1, -1}, bottomRightRadius}, {{-1, -1}, bottomLeftRadius}, {{-1, 1}, topLeftRadius}};
    Rect const place = DrawingRect();
    if (place.Empty()) return;
    int const segments = std::max(cornerSegments, 1);

    std::uint32_t const middle = AddVertexAt(mesh, place.Center(), color);
    for (int quarter = 0; auto const& [side, wanted] : clockwise) {
        // Half the shorter side is the limit, so that neighbouring arcs can't overlap: in 100 by
        // 40, a wanted 30 becomes 20.
        float const radius = std::clamp(wanted, 0.f, std::min(place.width, place.height) / 2);
        Vector2 const centre = place.Center() + side * (place.Size() / 2 - Vector2{radius, radius});
        // Both ends of the arc are included, because the straight edges run from the last vertex
        // of one corner to the first of the next.
        for (int step = 0; step <= segments; ++step) {
            // Clockwise from the top: with 8 segments, step 4 of quarter 1 is 12/8 of a right
            // angle, or 135 degrees.
            float const angle = float(quarter * segments + step) / float(segments) * std::numbers::pi_v<float> / 2;
            AddVertexAt(mesh, centre + Vector2{std::sin(angle), std::cos(angle)} * radius, color);
        }
        ++quarter;
    }
    auto const last = static_cast<std::uint32_t>(mesh.VertexCount() - 1);
    // The last outline vertex joins up with the first, which closes the shape. With 8 segments
    // there are 36 outline vertices and as many triangles.
    for (std::uint32_t i = middle + 1; i <= last; ++i) mesh.AddTriangle(middle, i, i < last ? i + 1 : middle + 1);
}
