/*
 * Holds what all graphics share: setters that mark only on a real change, and the rebuilding of
 * the mesh. RebuildMesh lets the graphic fill the mesh, then the effects beside it edit it in
 * component order, then FinishMesh has the last word before the result is checked.
 */
#include "engine/graphics/Graphic.h"

#include "engine/frame/Guard.h"

void Graphic::SetTint(Color to) {
    if (to == color) return;
    color = to;
    MarkDirty();
}

void Graphic::SetMaterial(std::shared_ptr<Material> to) {
    if (to == material) return;
    material = std::move(to);
    MarkMaterialDirty();
}

void Graphic::BuildMesh(Mesh& mesh) { mesh.AddQuad(Transform().Rectangle(), {0, 0, 1, 1}, color.ToBytes()); }

static Rect BoundsOf(Mesh const& mesh) {
    if (mesh.positions.empty()) return {};
    Vector2 low{mesh.positions[0].x, mesh.positions[0].y}, high = low;
    for (Vector3 const& at : mesh.positions) {
        low = {std::min(low.x, at.x), std::min(low.y, at.y)};
        high = {std::max(high.x, at.x), std::max(high.y, at.y)};
    }
    return Rect::FromCorners(low, high);
}

void Graphic::RebuildMesh() {
    // Taken away first, so that a mark made during the build lasts until the next one.
    meshDirty = false;
    drawn.Clear();
    bool const whole = Guard(Owner().Name(), [&] {
        BuildMesh(drawn);
        for (std::size_t i = 0; i < Owner().Components().size(); ++i) {
            Component& beside = *Owner().Components()[i];
            if (&beside == this || beside.Destroyed() || !beside.Enabled()) continue;
            if (auto* const effect = dynamic_cast<IMeshEffect*>(&beside)) effect->ModifyMesh(drawn);
        }
        FinishMesh(drawn);
        for (std::uint32_t const corner : drawn.triangles)
            if (corner >= drawn.VertexCount())
                throw std::out_of_range("A triangle names a vertex that the mesh doesn't have");
    });
    // A build that failed midway leaves an empty mesh, not half a one.
    if (!whole) drawn.Clear();
    // Seven corners become six. The streams are then evened out to one entry per vertex.
    drawn.triangles.resize(drawn.triangles.size() / 3 * 3);
    drawn.colors.resize(drawn.VertexCount());
    drawn.uv[0].resize(drawn.VertexCount());
    bounds = BoundsOf(drawn);
    ++meshVersion;
}
