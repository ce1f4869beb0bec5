/*
 * Chooses how a sprite becomes a mesh. The setters go through Change, which marks the graphic
 * dirty, and BuildMesh later hands the stored settings to the SpriteMesh function for the type.
 */
#include "engine/graphics/Image.h"

#include "engine/assets/Registered.h"
#include "engine/graphics/ImageFields.h"
#include "engine/graphics/SpriteMesh.h"
#include "engine/layout/Layout.h"

template struct Registered<Image>;

// Setting the value that is already there costs no new mesh.
template <class T> void Image::Change(T& field, T to) {
    if (field == to) return;
    field = std::move(to);
    MarkDirty();
}

void Image::SetSprite(std::shared_ptr<Sprite const> to) { Change(sprite, std::move(to)); }
void Image::SetOverrideSprite(std::shared_ptr<Sprite const> to) { Change(overrideSprite, std::move(to)); }
void Image::SetType(ImageType to) { Change(type, to); }
void Image::SetPreserveAspect(bool on) { Change(preserveAspect, on); }
void Image::SetFillCenter(bool on) { Change(fillCenter, on); }
void Image::SetPixelsPerUnitMultiplier(float to) { Change(pixelsPerUnitMultiplier, to); }
void Image::SetFillAmount(float to) { Change(fillAmount, std::clamp(to, 0.f, 1.f)); }
void Image::SetFill(FillMethod method, FillOrigin origin, bool clockwise) {
    // Up to three marks, but they ask for the same one rebuild.
    Change(fillMethod, method);
    Change(fillOrigin, origin);
    Change(fillClockwise, clockwise);
}

float Image::PixelsPerUnit() const {
    Sprite const* const shown = ShownSprite();
    // A sprite of 200 with a multiplier of 2 gives 4, so SetNativeSize makes 100 by 40 into 25 by
    // 10. The lower limit keeps that division from meeting zero.
    return std::max((shown ? shown->pixelsPerUnit / 100 : 1) * pixelsPerUnitMultiplier, 0.01f);
}

void Image::SetNativeSize() {
    if (ShownSprite()) Transform().SetSize(ShownSprite()->size / PixelsPerUnit());
}

std::shared_ptr<Texture const> Image::MainTexture() const {
    Sprite const* const shown = ShownSprite();
    return shown ? shown->texture : nullptr;
}

void Image::BuildMesh(Mesh& mesh) {
    Sprite const* const shown = ShownSprite();
    // Without a sprite it is the plain rectangle, whatever the type.
    if (!shown) return Graphic::BuildMesh(mesh);
    Rect place = Transform().Rectangle();
    // Sliced and tiled pictures fill the whole rectangle, so keeping the aspect has no effect on
    // them.
    if (preserveAspect && (type == ImageType::Simple || type == ImageType::Filled))
        place = SpriteMesh::Fit(place, shown->size, Transform().Pivot());
    Color32 const tint = color.ToBytes();
    switch (type) {
    case ImageType::Simple: return SpriteMesh::AddSimple(mesh, *shown, place, tint);
    case ImageType::Sliced: return SpriteMesh::AddSliced(mesh, *shown, place, PixelsPerUnit(), fillCenter, tint);
    case ImageType::Tiled: return SpriteMesh::AddTiled(mesh, *shown, place, PixelsPerUnit(), fillCenter, tint);
    case ImageType::Filled:
        return SpriteMesh::AddFilled(mesh, *shown, place, {fillMethod, fillOrigin, fillClockwise, fillAmount}, tint);
    }
}
