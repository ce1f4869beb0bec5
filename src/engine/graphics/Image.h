// A picture on the screen, or a plain rectangle in one colour when it has none. The picture is stretched over the
// rectangle, keeps its borders (sliced), repeats (tiled) or shows only a part of itself (filled).
//
//     <Image sprite="buttons/sunny" type="Sliced"/>
#pragma once
#include <memory>

#include "engine/graphics/Graphic.h"
#include "engine/graphics/Sprite.h"

enum class ImageType { Simple, Sliced, Tiled, Filled };
enum class FillMethod { Horizontal, Vertical, Radial90, Radial180, Radial360 };
// Where a filled picture begins: a side, or for a quarter turn a corner.
enum class FillOrigin { Bottom, Left, Top, Right, BottomLeft, TopLeft, TopRight, BottomRight };

class Image : public Graphic {
public:
    std::shared_ptr<Sprite const> const& OwnSprite() const { return sprite; }
    void SetSprite(std::shared_ptr<Sprite const> to);
    // Shown in place of the own one until it is taken away again.
    void SetOverrideSprite(std::shared_ptr<Sprite const> to);
    Sprite const* ShownSprite() const { return overrideSprite ? overrideSprite.get() : sprite.get(); }

    ImageType Type() const { return type; }
    void SetType(ImageType to);
    bool PreservesAspect() const { return preserveAspect; }
    void SetPreserveAspect(bool on);
    // The middle of a sliced or tiled picture is drawn, too.
    void SetFillCenter(bool on);
    // Larger values make the borders and tiles smaller.
    void SetPixelsPerUnitMultiplier(float to);
    float PixelsPerUnit() const;

    // How much of a filled picture is seen, from 0 to 1.
    void SetFillAmount(float to);
    void SetFill(FillMethod method, FillOrigin origin, bool clockwise = true);

    // The rectangle takes the size of the picture.
    void SetNativeSize();

    void BuildMesh(Mesh& mesh) override;
    std::shared_ptr<Texture const> MainTexture() const override;

private:
    friend struct Describe<Image>;
    template <class T> void Change(T& field, T to);

    std::shared_ptr<Sprite const> sprite;
    std::shared_ptr<Sprite const> overrideSprite;
    ImageType type = ImageType::Simple;
    bool preserveAspect = false;
    bool fillCenter = true;
    float pixelsPerUnitMultiplier = 1;
    FillMethod fillMethod = FillMethod::Radial360;
    FillOrigin fillOrigin = FillOrigin::Bottom;
    bool fillClockwise = true;
    float fillAmount = 1;
};
