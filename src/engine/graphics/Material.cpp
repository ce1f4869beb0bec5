/*
 * Keeps the name of a shader program together with the property values to draw with.
 */
#include "engine/graphics/Material.h"

#include "engine/assets/Packaged.h"

Material::Material(std::string programName)
    : program(std::move(programName)) {}

// Each call makes a new material, so two callers naming the same program don't share properties.
std::shared_ptr<Material> Material::Of(std::string program) { return std::make_shared<Material>(std::move(program)); }

bool Material::Exists(std::string_view program) { return Packaged::Has("shaders/" + std::string(program) + ".glsl"); }

void Material::Set(std::string_view property, Value value) {
    if (auto const found = properties.find(property); found != properties.end())
        found->second = std::move(value);
    else
        properties.emplace(property, std::move(value));
}
