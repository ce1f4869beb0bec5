// What templates may say of every graphic. Descriptions of graphics have `using Base = Graphic;`.
#pragma once
#include "engine/assets/TemplateFields.h"
#include "engine/graphics/Graphic.h"
#include "engine/graphics/Material.h"
#include "engine/values/Describe.h"

template <> struct Describe<Graphic> {
    static constexpr std::string_view name = "Graphic";
    static constexpr FieldList fields{
        Member<&Graphic::color>,
        Member<&Graphic::material, Optional>,
        Member<&Graphic::tappable>,
    };
};

// A material of the graphic's own, by the name of its program.
template <> struct TemplateValue<std::shared_ptr<Material>> {
    static void Read(std::shared_ptr<Material>& place, TemplateSource const& from) {
        if (!Material::Exists(from.Text())) from.Fail("names no program in assets/shaders");
        place = Material::Of(std::string(from.Text()));
    }
};
