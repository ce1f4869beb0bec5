/*
 * Builds a rounded box as nested outlines, from the outermost to the innermost. Each Ring has the
 * same number of vertices, so neighbouring rings are joined by plain strips and the last is filled
 * as a fan. Fading comes from vertex alpha, with widths taken from the current pixels per unit.
 */
#include "engine/graphics/RoundedBox.h"

#include "engine/assets/Registered.h"
#include "engine/graphics/GraphicFields.h"
#include "engine/layout/Screen.h"

template <> struct Describe<RoundedBox> {
    using Base = Graphic;
    static constexpr std::string_view name = "RoundedBox";
    static constexpr FieldList fields{Member<&RoundedBox::radius>, Member<&RoundedBox::borderWidth>,
                                      Member<&RoundedBox::borderColor>};
};
template struct Registered<RoundedBox>;

void RoundedBox::SetRadius(float to) {
    radius = to;
    MarkDirty();
}
void RoundedBox::SetBorder(float width, Color shade) {
    borderWidth = width;
    borderColor = shade;
    MarkDirty();
}

namespace {
// The shape's outline, so far inside its edge, in one colour.
struct Ring {
    float inset;
    Color32 color;
};
}

static void AddRing(Mesh& mesh, Rect const& box, float radius, int steps, Ring const& ring) {
    // The arcs keep their centres while the inset is below the radius: radius 16 and inset 4 give
    // round 12 and middle 16. Beyond that, round is 0 and the corners become sharp.
    float const round = std::max(radius - ring.inset, 0.f), middle = ring.inset + round;
    Vector2 const low = box.Min() + Vector2{middle, middle}, high = box.Max() - Vector2{middle, middle};
    // From the right end of the lower edge against the clock.
    std::array<Vector2, 4> const centers{{{high.x, low.y}, high, {low.x, high.y}, low}};
    for (std::size_t corner = 0; corner < 4; ++corner)
        for (int step = 0; step <= steps; ++step) {
            // In quarter turns: the first corner, lower right, runs from -1 to 0, which is -90 to
            // 0 degrees.
            float const turn = static_cast<float>(corner) - 1 + static_cast<float>(step) / static_cast<float>(steps);
            float const angle = turn * std::numbers::pi_v<float> / 2;
            mesh.AddVertex(
                {centers[corner].x + std::cos(angle) * round, centers[corner].y + std::sin(angle) * round, 0},
                ring.color);
        }
}

void RoundedBox::BuildMesh(Mesh& mesh) {
    Rect const box = Transform().Rectangle();
    if (box.Empty()) return;
    float const pixels = std::max(Screen::PixelsPerUnit(Transform().ToWorld()), 0.01f);
    float const round = std::clamp(radius, 0.f, std::min(box.width, box.height) / 2);
    // Larger arcs on the screen get more steps: 16 pixels give 4 * 1.5 = 6, 64 pixels give 12. A
    // radius of 0 still takes one step, so each corner has two vertices in one place.
    int const steps = std::clamp(static_cast<int>(std::sqrt(round * pixels) * 1.5f), 1, 24);

    // Edges fade over the pixel that they cross.
    float const half = 0.5f / pixels;
    Color32 const fill = color.ToBytes(), border = borderColor.ToBytes();
    Color32 const edge = borderWidth > 0 ? border : fill;
    // The outer ring has the edge's colour with alpha 0, so the fade changes only the opacity and
    // not the hue.
    std::vector<Ring> rings{{-half, {edge.r, edge.g, edge.b, 0}}, {half, edge}};
    if (borderWidth > 0) {
        // At one pixel per unit a border of 2 puts the rings at -0.5, 0.5, 1.5 and 2.5. The maxima
        // keep thin borders in order: 0.4 gives 0.5 and 1.
        rings.push_back({std::max(borderWidth - half, half), border});
        rings.push_back({std::max(borderWidth, half) + half, fill});
    }
    for (Ring const& ring : rings) AddRing(mesh, box, round, steps, ring);

    auto const around = static_cast<std::uint32_t>(4 * (steps + 1));
    // The first vertex of the innermost ring. The loop below counts rings from vertex 0, so the
    // mesh must be empty when building starts.
    auto const last = static_cast<std::uint32_t>(mesh.VertexCount()) - around;
    for (std::uint32_t ring = 0; ring < last; ring += around)
        for (std::uint32_t i = 0; i < around; ++i) {
            std::uint32_t const next = (i + 1) % around;
            mesh.AddTriangle(ring + i, ring + next, ring + around + next);
            mesh.AddTriangle(ring + around + next, ring + around + i, ring + i);
        }
    // A fan from one corner point fills the inside, which works because the outline is convex.
    for (std::uint32_t i = 1; i + 1 < around; ++i) mesh.AddTriangle(last, last + i, last + i + 1);
}
