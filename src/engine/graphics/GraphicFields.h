// What templates may say of every graphic. Descriptions of graphics have `using Base = Graphic;`.
#pragma once
#include "engine/graphics/Graphic.h"
#include "engine/values/Describe.h"

template <> struct Describe<Graphic> {
    static constexpr std::string_view name = "Graphic";
    static constexpr std::tuple fields{
        Field{"color", &Graphic::color},
        Field{"material", &Graphic::material, Optional},
        Field{"tappable", &Graphic::tappable},
    };
};
