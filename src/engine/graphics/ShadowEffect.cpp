/*
 * Adds tinted, shifted copies of a finished mesh behind it: one for a shadow, four towards the
 * diagonals for an outline. Both go through AddCopy, which relies on the original vertices staying
 * first and the original triangles staying last.
 */
#include "engine/graphics/ShadowEffect.h"

#include "engine/assets/Registered.h"

template <> struct Describe<ShadowEffect> {
    static constexpr std::string_view name = "ShadowEffect";
    static constexpr FieldList fields{Member<&ShadowEffect::effectColor>, Member<&ShadowEffect::distance>};
};
template struct Registered<ShadowEffect>;

template <> struct Describe<OutlineEffect> {
    using Base = ShadowEffect;
    static constexpr std::string_view name = "OutlineEffect";
    static constexpr FieldList fields{};
};
template struct Registered<OutlineEffect>;

void ShadowEffect::SetEffectColor(Color to) {
    effectColor = to;
    MarkGraphicDirty();
}
void ShadowEffect::SetDistance(Vector2 to) {
    distance = to;
    MarkGraphicDirty();
}

// `vertices` and `corners` are the counts of the original mesh, before any copy was added.
void ShadowEffect::AddCopy(Mesh& mesh, std::size_t vertices, std::size_t corners, Vector2 offset) const {
    auto const first = static_cast<std::uint32_t>(mesh.VertexCount());
    Color32 const shade = effectColor.ToBytes();
    for (std::size_t i = 0; i < vertices; ++i) {
        Vertex copy = mesh.Get(i);
        copy.position.x += offset.x;
        copy.position.y += offset.y;
        // The alphas multiply, so a half transparent graphic casts a fainter shadow: 128 * 128 /
        // 255 gives 64.
        copy.color = {shade.r, shade.g, shade.b, static_cast<std::uint8_t>(shade.a * copy.color.a / 255)};
        mesh.AddVertex(copy);
    }
    // The graphic's own triangles stay last, so that they are drawn on top.
    std::vector<std::uint32_t> copied(mesh.triangles.end() - static_cast<std::ptrdiff_t>(corners),
                                      mesh.triangles.end());
    // The copied corners still point at the original vertices; adding `first` moves them to the
    // new ones.
    for (std::uint32_t& corner : copied) corner += first;
    mesh.triangles.insert(mesh.triangles.begin(), copied.begin(), copied.end());
}

void ShadowEffect::ModifyMesh(Mesh& mesh) { AddCopy(mesh, mesh.VertexCount(), mesh.triangles.size(), distance); }

void OutlineEffect::ModifyMesh(Mesh& mesh) {
    // Counted once before the first copy; counting anew would make each side copy the earlier
    // copies as well. The mesh ends up with five times its vertices.
    std::size_t const vertices = mesh.VertexCount(), corners = mesh.triangles.size();
    for (Vector2 const side : {Vector2{1, 1}, Vector2{1, -1}, Vector2{-1, 1}, Vector2{-1, -1}})
        AddCopy(mesh, vertices, corners, Distance() * side);
}
