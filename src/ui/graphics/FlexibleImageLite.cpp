/*
 * Builds a rounded, four-coloured rectangle from a few quads and leaves the curves to the shader
 * of its material. BuildMesh first fits the radii to the rectangle, which gives four inner points
 * that the corners turn around. Builder then adds a square at each corner, a band along each side
 * and, for a filled shape, the middle. Every vertex carries its reach, which is 1 at the outer
 * edge, together with the soft edge and outline widths in the same measure. Setters only store
 * values and mark the image dirty.
 */
#include "ui/graphics/FlexibleImageLite.h"

#include "core/scene/ImageElementExtensions.h"
#include "engine/assets/Registered.h"
#include "engine/graphics/ImageFields.h"

template <> struct TemplateValue<Vector4> {
    static void Read(Vector4& place, TemplateSource const& from) {
        std::array<float, 4> numbers{};
        TemplateText::Numbers(from, numbers);
        // For borderRadii the four numbers are therefore top right, top left, bottom left and
        // bottom right.
        place = {numbers[0], numbers[1], numbers[2], numbers[3]};
    }
};

template <> struct Describe<FlexibleImageLite> {
    using Base = Image;
    static constexpr std::string_view name = "FlexibleImageLite";
    static constexpr FieldList fields{
        Member<&FlexibleImageLite::colorTopLeft>,     Member<&FlexibleImageLite::colorTopRight>,
        Member<&FlexibleImageLite::colorBottomLeft>,  Member<&FlexibleImageLite::colorBottomRight>,
        Member<&FlexibleImageLite::antiAliasingEdge>, Member<&FlexibleImageLite::borderWidth>,
        Member<&FlexibleImageLite::borderRadii>,      Member<&FlexibleImageLite::cropSprite>,
    };
};
template struct Registered<FlexibleImageLite>;

// The mesh has only straight edges, so without this material the corners would not be round.
FlexibleImageLite::FlexibleImageLite() { material = Material::Of("FlexibleImage"); }

void FlexibleImageLite::SetColors(FiveColors const& to) {
    color = to[0];
    colorTopLeft = to[1];
    colorTopRight = to[2];
    colorBottomLeft = to[3];
    colorBottomRight = to[4];
    MarkDirty();
}

void FlexibleImageLite::SetBorderRadii(Vector4 to) {
    borderRadii = to;
    MarkDirty();
}

void FlexibleImageLite::SetBorderWidth(float to) {
    borderWidth = to;
    MarkDirty();
}

// Adds the quads of one mesh. Points are in units from the lower left corner of the shape.
struct FlexibleImageLite::Builder {
    FlexibleImageLite const& image;
    Mesh& mesh;
    Rect place;
    Rect spriteRect;

    // A square between the point that the curve turns around and the rectangle's corner.
    void AddCorner(Vector2 inner, Vector2 outer) {
        float const size = std::abs(outer.x - inner.x);
        // A corner without radius needs no square, and its size would be a zero divisor in
        // AddQuad.
        if (size <= 0) return;
        // Reach goes from (0, 0) at the inner point to (1, 1) at the rectangle's corner, so the
        // points where its length is 1 form the arc of radius size.
        AddQuad({inner, {outer.x, inner.y}, outer, {inner.x, outer.y}}, {{{0, 0}, {1, 0}, {1, 1}, {0, 1}}}, size);
    }

    // The band between two corners, from their inner points or from the outline's inner edge out to the rectangle's.
    void AddSide(Vector2 innerA, Vector2 outerA, Vector2 outerB, Vector2 innerB) {
        float depthA = (innerA - outerA).Length(), depthB = (innerB - outerB).Length();
        // Skips bands with no depth at either end, or no length because the two corners meet.
        if (std::max(depthA, depthB) <= 0 || outerA == outerB) return;
        if (image.borderWidth > 0) {
            float const depth = image.borderWidth + image.antiAliasingEdge;
            // Pulls the inner point out to where the outline and its soft edge end. With a depth
            // of 20, a border of 3 and a soft edge of 1, it moves to 4 / 20 of the way, 4 units
            // from the edge. The limit of 1 keeps it from going past the original inner point.
            innerA = Lerp(outerA, innerA, std::min(depth / depthA, 1.f));
            innerB = Lerp(outerB, innerB, std::min(depth / depthB, 1.f));
            depthA = std::min(depthA, depth);
            depthB = std::min(depthB, depth);
        }
        // The ends can differ in depth if the radii do. Reach is scaled by the deeper one: with
        // depths 10 and 20 the shallow end starts at 0.5, so one unit of distance means the same
        // reach at both ends.
        float const deepest = std::max(depthA, depthB);
        AddQuad({innerA, outerA, outerB, innerB},
                {{{1 - depthA / deepest, 0}, {1, 0}, {1, 0}, {1 - depthB / deepest, 0}}}, deepest);
    }

    void AddQuad(std::array<Vector2, 4> const& points, std::array<Vector2, 4> const& reach, float size) {
        // Indices count from the vertices already in the mesh, since the quads share it.
        auto const first = static_cast<std::uint32_t>(mesh.VertexCount());
        for (std::size_t i = 0; i < points.size(); ++i) {
            // The position is taken relative to the whole shape and not to the quad, so colours
            // and picture run on across the seams.
            Vector2 const at = place.Min() + points[i], way{points[i].x / place.width, points[i].y / place.height};
            Color const shade = Lerp(Lerp(image.colorBottomLeft, image.colorTopLeft, way.y),
                                     Lerp(image.colorBottomRight, image.colorTopRight, way.y), way.x);
            Vector2 const texel = spriteRect.Min() + spriteRect.Size() * way;
            Vertex vertex{.position = {at.x, at.y, 0}, .color = (shade * image.color).ToBytes()};
            vertex.uv[0] = {texel.x, texel.y, 0, 0};
            // Divided by size, the widths can be compared with reach: a border of 3 at size 20 is
            // 0.15 and covers reach 0.85 to 1.
            vertex.uv[1] = {reach[i].x, reach[i].y, image.antiAliasingEdge / size, image.borderWidth / size};
            mesh.AddVertex(vertex);
        }
        mesh.AddTriangle(first + 1, first + 2, first + 3);
        mesh.AddTriangle(first + 3, first, first + 1);
    }
};

void FlexibleImageLite::BuildMesh(Mesh& mesh) {
    Rect const place = ImageExtensions::GetAspectAdjustedPixelRect(*this);
    if (place.Empty()) return;
    float const w = place.width, h = place.height;

    // Radii that don't fit shrink together; none is smaller than the outline or the soft edge.
    auto const [upperRight, upperLeft, lowerLeft, lowerRight] = borderRadii;
    auto const room = [](float length, float needed) { return needed > length ? length / needed : 1; };
    // The tightest side decides for all four radii. At width 100, upper radii of 80 and 70 need
    // 150, so every radius is multiplied by 2/3.
    float const shrink = std::min({room(w, upperLeft + upperRight), room(w, lowerLeft + lowerRight),
                                   room(h, upperLeft + lowerLeft), room(h, upperRight + lowerRight)});
    // Half of each side is the limit, so a thick outline on a thin shape doesn't push this minimum
    // past the middle: border 6 on 100 by 8 gives 4.
    float const least = std::min({std::max(antiAliasingEdge, borderWidth), w / 2, h / 2});
    auto const fitted = [&](float radius) { return std::max(radius * shrink, least); };
    Vector2 const topLeft{fitted(upperLeft), h - fitted(upperLeft)},
        topRight{w - fitted(upperRight), h - fitted(upperRight)};
    Vector2 const bottomRight{w - fitted(lowerRight), fitted(lowerRight)},
        bottomLeft{fitted(lowerLeft), fitted(lowerLeft)};

    Builder builder{*this, mesh, place, ImageExtensions::CalculateSpriteRect(*this, place, ShownSprite(), cropSprite)};
    builder.AddCorner(bottomLeft, {0, 0});
    builder.AddCorner(bottomRight, {w, 0});
    builder.AddCorner(topRight, {w, h});
    builder.AddCorner(topLeft, {0, h});
    builder.AddSide(bottomLeft, {bottomLeft.x, 0}, {bottomRight.x, 0}, bottomRight);
    builder.AddSide(topRight, {topRight.x, h}, {topLeft.x, h}, topLeft);
    builder.AddSide(bottomRight, {w, bottomRight.y}, {w, topRight.y}, topRight);
    builder.AddSide(topLeft, {0, topLeft.y}, {0, bottomLeft.y}, bottomLeft);
    // An outline leaves the middle open. The size passed here only has to be above zero, as
    // AddQuad divides by it.
    if (borderWidth <= 0) builder.AddQuad({bottomLeft, bottomRight, topRight, topLeft}, {}, std::max(w, h));
}
