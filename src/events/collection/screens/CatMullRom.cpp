/*
 * Draws the stretch from one node to the next as a ribbon along a Catmull-Rom curve. The four
 * control points come from the linked neighbours, in this node's own space. SetFill is the one way
 * to change the covered part: it asks for a new mesh and moves the handle, and the animation, a
 * new handle and a shifted neighbour all go through it.
 */
#include "events/collection/screens/CatMullRom.h"

#include "core/numbers/MathTools.h"
#include "ui/ScreenKit.h"

template struct Registered<CatMullRom>;

static Color LaidOver(Color const& top, Color const& below) {
    float const shining = below.a * (1 - top.a);
    float const alpha = top.a + shining;
    // Both colours are fully transparent, and the mix would divide by zero.
    if (alpha <= 0) return top;
    auto const mixed = [&](float upper, float lower) { return (upper * top.a + lower * shining) / alpha; };
    return {mixed(top.r, below.r), mixed(top.g, below.g), mixed(top.b, below.b), alpha};
}

void CatMullRom::SetNext(CatMullRom& node) {
    next = node;
    // Linked both ways, as each node needs the one behind it for its curve.
    node.previous = *this;
}

void CatMullRom::SetFill(float to) {
    fill = std::clamp(to, 0.f, 1.f);
    MarkDirty();
    if (handle) handle->Transform().SetPosition(WorldPointOnCurve(fill));
}

void CatMullRom::AnimateFill(float end, float duration, Callback onComplete) {
    Tweens::Value(Owner(), fill, end, duration, [this](float now) { SetFill(now); })
        ->SetEase(Ease::OutQuart)
        .SetOnComplete([this, end, onComplete = std::move(onComplete)] {
            // Sets the exact end before the callback runs, so that it finds the final fill.
            SetFill(end);
            SafeInvoke(onComplete);
        });
}

void CatMullRom::SetHandle(SceneObject* object) {
    handle = object;
    SetFill(fill);
}

// At the ends of the path the missing neighbour is the other one, mirrored.
CatMullRom::ControlPoints CatMullRom::Controls() const {
    auto const placeOf = [this](CatMullRom const& node) { return node.Transform().To(Transform(), {}); };
    // A lone pair with the next node at (100, 0) gets (-100, 0), (0, 0), (100, 0) and (200, 0), a
    // straight line.
    Vector2 const ahead = next ? placeOf(*next) : previous ? placeOf(*previous) * -1.f : Vector2{};
    Vector2 const behind = previous ? placeOf(*previous) : ahead * -1.f;
    Vector2 const beyond = !next ? Vector2{} : next->next ? placeOf(*next->next) : ahead * 2.f;
    return {behind, Vector2{}, ahead, beyond};
}

Vector2 CatMullRom::LocalPointOnCurve(float t) const {
    auto const [p0, p1, p2, p3] = Controls();
    return MathTools::CatMullRom2D(t, p0, p1, p2, p3);
}

// Neighbours may stand on other pages, whose places layout settles later. Scrolling alone changes nothing.
void CatMullRom::LateUpdate() {
    auto const same = [](Vector2 one, Vector2 other) {
        return std::abs(one.x - other.x) + std::abs(one.y - other.y) < 0.1f;
    };
    ControlPoints const now = Controls();
    if (std::ranges::equal(now, drawnThrough, same)) return;
    // Compared with the last drawn places, not those of the last frame, so slow drift adds up
    // until it is redrawn.
    drawnThrough = now;
    SetFill(fill);
}

void CatMullRom::BuildMesh(Mesh& mesh) {
    if (!next) return;
    ControlPoints const points = Controls();
    // A full stretch is one ribbon in the blended colour; a part is a second ribbon laid on the
    // first.
    AddRibbon(mesh, points, fill >= 1 ? LaidOver(fillColor, color) : color, 1);
    if (fill > 0 && fill < 1) AddRibbon(mesh, points, fillColor, fill);
}

void CatMullRom::AddRibbon(Mesh& mesh, ControlPoints const& points, Color const& shade, float end) const {
    // With the default width of 10 and blend of 0.75, the core reaches 4.25 from the middle and
    // the edge fades out at 5.
    float const half = width / 2, inner = half - blendWidth;
    int const pieces = std::max(fidelity, 1);
    // Kept from the sample before where the curve has no direction.
    Vector2 normal{0, 1};
    for (int sample = 0; sample <= pieces; ++sample) {
        float const t = static_cast<float>(sample) / static_cast<float>(pieces);
        Vector2 tangent;
        // The last sample is pulled back to the end: for 0.25 and ten pieces, the one at 0.3 is
        // drawn at 0.25 and the loop stops.
        Vector2 const middle =
            MathTools::CatMullRom2D(std::min(t, end), points[0], points[1], points[2], points[3], tangent);
        if (float const length = std::hypot(tangent.x, tangent.y); length > 0)
            normal = Vector2{-tangent.y, tangent.x} * (1 / length);

        // Each sample adds four vertices; b is its first and a that of the sample before. At
        // sample 0 a is meaningless and goes unused.
        auto const b = static_cast<std::uint32_t>(mesh.VertexCount()), a = b - 4;
        for (auto const& [away, alpha] : {std::pair{-inner, shade.a}, {inner, shade.a}, {-half, 0.f}, {half, 0.f}})
            mesh.AddVertex({middle.x + normal.x * away, middle.y + normal.y * away, 0},
                           shade.WithAlpha(alpha).ToBytes());
        // The core, and the soft edge on either side.
        if (sample > 0)
            for (auto const& [from, to] : {std::pair{0u, 1u}, {0u, 2u}, {1u, 3u}}) {
                mesh.AddTriangle(a + from, a + to, b + to);
                mesh.AddTriangle(a + from, b + from, b + to);
            }
        if (t > end) break;
    }
}
