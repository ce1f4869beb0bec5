/*
 * Lays a gradient over the mesh that a graphic has just built. ModifyMesh measures the mesh along
 * one axis, has Divide cut the triangles at the gradient's keys, and then multiplies the colour of
 * each vertex by the gradient's colour at its place. The cuts come first, because the vertices
 * they add have to be coloured too. The setters only store and mark; the colours appear when the
 * graphic is rebuilt.
 */
#include "engine/graphics/GradientEffect.h"

#include "engine/assets/Registered.h"

template <> struct Describe<GradientEffect> {
    static constexpr std::string_view name = "GradientEffect";
    static constexpr FieldList fields{Member<&GradientEffect::gradient>, Member<&GradientEffect::horizontal>};
};
template struct Registered<GradientEffect>;

void GradientEffect::SetColors(Gradient to) {
    gradient = std::move(to);
    MarkGraphicDirty();
}
void GradientEffect::SetHorizontal(bool on) {
    horizontal = on;
    MarkGraphicDirty();
}

static float Along(Vector3 const& at, bool horizontal) { return horizontal ? at.x : at.y; }

// Colours run straight between corners, so a triangle is divided where the gradient has a key: the corner that stands
// alone on its side of the line becomes a triangle, the rest two more.
static void Divide(Mesh& mesh, bool horizontal, float line) {
    // Counted once: the triangles added below lie on one side of this line already.
    std::size_t const corners = mesh.triangles.size();
    for (std::size_t t = 0; t < corners; t += 3) {
        std::array<std::uint32_t, 3> corner{mesh.triangles[t], mesh.triangles[t + 1], mesh.triangles[t + 2]};
        std::array<float, 3> side{};
        for (std::size_t i = 0; i < 3; ++i) side[i] = Along(mesh.positions[corner[i]], horizontal) - line;
        auto const [lowest, highest] = std::minmax_element(side.begin(), side.end());
        // A triangle reaching less than 0.01 over the line stays whole. This also guarantees one
        // or two corners above it, and no zero divisor in the cuts below.
        if (*lowest > -0.01f || *highest < 0.01f) continue;

        // Turned so that the lonely corner comes first.
        auto const above = std::count_if(side.begin(), side.end(), [](float s) { return s >= 0; });
        // Turning instead of swapping keeps the winding. Sides 1, 5, -3 have two above, so two
        // turns bring -3 to the front.
        while ((side[0] >= 0) != (above == 1)) {
            std::rotate(corner.begin(), corner.begin() + 1, corner.end());
            std::rotate(side.begin(), side.begin() + 1, side.end());
        }
        // The share of the way at which the edge meets the line: from -3 to 1 it is -3 / (-3 - 1)
        // = 0.75.
        std::uint32_t const first = mesh.AddBetween(corner[0], corner[1], side[0] / (side[0] - side[1]));
        std::uint32_t const second = mesh.AddBetween(corner[0], corner[2], side[0] / (side[0] - side[2]));
        // The tip takes the place of the old triangle, so the corners still to be visited don't
        // move.
        std::copy_n(std::array{corner[0], first, second}.begin(), 3,
                    mesh.triangles.begin() + static_cast<std::ptrdiff_t>(t));
        mesh.AddTriangle(first, corner[1], corner[2]);
        mesh.AddTriangle(first, corner[2], second);
    }
}

void GradientEffect::ModifyMesh(Mesh& mesh) {
    if (mesh.positions.empty()) return;
    // These point into the positions, which the cuts make longer, so only start and length are
    // used after that.
    auto const [first, last] =
        std::minmax_element(mesh.positions.begin(), mesh.positions.end(), [&](Vector3 const& a, Vector3 const& b) {
            return Along(a, horizontal) < Along(b, horizontal);
        });
    // Time 0 is on the left or at the top.
    float const start = Along(horizontal ? *first : *last, horizontal);
    // Negative when vertical: from 50 at the top to -50 it is -100, and y = 25 gives time 0.25.
    float const length = Along(horizontal ? *last : *first, horizontal) - start;
    if (length == 0) return;

    auto const divideAt = [&](float time) {
        if (time > 0 && time < 1) Divide(mesh, horizontal, start + length * time);
    };
    for (Gradient::ColorKey const& key : gradient.colors) divideAt(key.time);
    for (Gradient::AlphaKey const& key : gradient.alphas) divideAt(key.time);

    for (std::size_t i = 0; i < mesh.VertexCount(); ++i) {
        Color32& color = mesh.colors[i];
        Color32 const shade = gradient.At((Along(mesh.positions[i], horizontal) - start) / length).ToBytes();
        auto const times = [](std::uint8_t a, std::uint8_t b) {
            // Adding 127 rounds to the nearest, and 255 leaves the other factor as it is.
            return static_cast<std::uint8_t>((a * b + 127) / 255);
        };
        color = {times(color.r, shade.r), times(color.g, shade.g), times(color.b, shade.b), times(color.a, shade.a)};
    }
}
