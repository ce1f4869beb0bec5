// What templates may say of every picture. Descriptions of special pictures have `using Base = Image;`.
#pragma once
#include "engine/graphics/GraphicFields.h"
#include "engine/graphics/Image.h"

// Pairs each way of drawing with its word. A value added to the enum needs a row here as well, or
// it has no word.
template <> struct Names<ImageType> {
    static constexpr std::pair<ImageType, std::string_view> entries[]{{ImageType::Simple, "Simple"},
                                                                      {ImageType::Sliced, "Sliced"},
                                                                      {ImageType::Tiled, "Tiled"},
                                                                      {ImageType::Filled, "Filled"}};
};
// The words for the ways of filling. They matter only to an image of type Filled, since BuildMesh
// passes the method on in that case alone.
template <> struct Names<FillMethod> {
    static constexpr std::pair<FillMethod, std::string_view> entries[]{{FillMethod::Horizontal, "Horizontal"},
                                                                       {FillMethod::Vertical, "Vertical"},
                                                                       {FillMethod::Radial90, "Radial90"},
                                                                       {FillMethod::Radial180, "Radial180"},
                                                                       {FillMethod::Radial360, "Radial360"}};
};
// Sides and corners stand in one table, as they do in the enum. The table doesn't tie an origin to
// a method: a corner belongs to a quarter turn, and whoever writes the pair has to match them.
template <> struct Names<FillOrigin> {
    static constexpr std::pair<FillOrigin, std::string_view> entries[]{{FillOrigin::Bottom, "Bottom"},
                                                                       {FillOrigin::Left, "Left"},
                                                                       {FillOrigin::Top, "Top"},
                                                                       {FillOrigin::Right, "Right"},
                                                                       {FillOrigin::BottomLeft, "BottomLeft"},
                                                                       {FillOrigin::TopLeft, "TopLeft"},
                                                                       {FillOrigin::TopRight, "TopRight"},
                                                                       {FillOrigin::BottomRight, "BottomRight"}};
};

// Reaches the private fields of Image as its friend. The override sprite is left out, so it is set
// from code only.
template <> struct Describe<Image> {
    using Base = Graphic;
    static constexpr std::string_view name = "Image";
    // The members are named directly, not their setters, so Change doesn't do the marking here;
    // FieldsChanged in Graphic does. The sprite is optional because an image without one is a
    // plain rectangle.
    static constexpr FieldList fields{
        Member<&Image::sprite, Optional>,
        Member<&Image::type>,
        Member<&Image::preserveAspect>,
        Member<&Image::fillCenter>,
        Member<&Image::pixelsPerUnitMultiplier>,
        Member<&Image::fillMethod>,
        Member<&Image::fillOrigin>,
        Member<&Image::fillClockwise>,
        Member<&Image::fillAmount>,
    };
};
