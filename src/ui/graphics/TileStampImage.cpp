/*
 * Draws a repeated stamp over a picture through the "TiledStamp" material, which is made anew from
 * a sprite and a colour. TileStampImage also writes tile coordinates into every vertex, so it can
 * turn and shift the pattern. TiledStamp leaves the vertices alone: it puts a tile scale into the
 * material and hands that to the Image beside it. Without a stamp, both set a null material.
 */
#include "ui/graphics/TileStampImage.h"

#include "core/scene/LayoutExtensions.h"
#include "engine/assets/Registered.h"
#include "engine/graphics/ImageFields.h"

template <> struct Describe<TileStampImage> {
    using Base = Image;
    static constexpr std::string_view name = "TileStampImage";
    static constexpr FieldList fields{
        Member<&TileStampImage::stamp, Optional>, Member<&TileStampImage::stampColor>,
        Field{"tileSize", &TileStampImage::size}, Field{"tileOffset", &TileStampImage::offset},
        Member<&TileStampImage::stampRotation>,
    };
};
template struct Registered<TileStampImage>;

template <> struct Describe<TiledStamp> {
    static constexpr std::string_view name = "TiledStamp";
    static constexpr FieldList fields{Member<&TiledStamp::stamp, Optional>, Member<&TiledStamp::stampColor>};
};
template struct Registered<TiledStamp>;

namespace {
std::shared_ptr<Material> StampMaterial(Sprite const* stamp, Color const& color) {
    if (!stamp) return nullptr;
    Rect const uv = stamp->ElementUv();
    auto material = Material::Of("TiledStamp");
    material->Set("_StampTex", stamp->texture);
    material->Set("_StampRect", Vector4{uv.x, uv.y, uv.width, uv.height});
    // The colour is multiplied by its alpha beforehand: white at 0.25 becomes 0.25 in all four
    // parts.
    material->Set("_StampColor", Vector4{color.r * color.a, color.g * color.a, color.b * color.a, color.a});
    return material;
}
}

void TileStampImage::UpdateMaterial() {
    SetMaterial(StampMaterial(stamp.get(), stampColor));
    // Whether the vertices carry tile coordinates depends on the material, so the mesh has to
    // follow a change of it.
    MarkDirty();
}

void TileStampImage::ModifyVertex(Vertex& vertex) const {
    // A tile without width or height would divide by zero; the vertex then stays as it is.
    if (!material || size.x == 0 || size.y == 0) return;
    // With tiles 64 wide and an offset of 0.5, x 96 lies at 2 tiles. The offset is added before
    // the turn and so turns with the pattern.
    Vector2 const tiles = offset + Vector2{vertex.position.x / size.x, vertex.position.y / size.y};
    Vector2 const turned =
        VectorExtensions::RotateByDirectionVector(tiles, VectorExtensions::DegreesToVector2(stampRotation));
    vertex.uv[1] = {turned.x, turned.y, 0, 0};
}

void TiledStamp::SetStampSprite(std::shared_ptr<Sprite const> to) {
    stamp = std::move(to);
    auto material = StampMaterial(stamp.get(), stampColor);
    // A stamp 50 wide gives 0.02 tiles per unit, so one tile covers 50 units.
    if (material) material->Set("_TilesPerUnit", Vector4{1 / stamp->size.x, 1 / stamp->size.y, 0, 0});
    if (Image* const image = Owner().Get<Image>()) image->SetMaterial(std::move(material));
}
