// How meshes become pixels: a program of its own and named properties. Graphics that share a material share its
// properties; a copy has its own.
#pragma once
#include <map>
#include <memory>
#include <string>
#include <string_view>
#include <variant>

#include "engine/values/Color.h"
#include "engine/values/Geometry.h"

class Texture;

class Material {
public:
    using Value = std::variant<float, Vector4, Color, std::shared_ptr<Texture const>>;

    // Programs come from the packaged folder "shaders" (see Program.h); an unknown one is reported once and draws as
    // the default.
    static std::shared_ptr<Material> Of(std::string program);
    std::shared_ptr<Material> Copy() const { return std::make_shared<Material>(*this); }
    explicit Material(std::string programName);
    static bool Exists(std::string_view program);

    std::string const& Program() const { return program; }
    // Seen in the next drawing; nothing has to be marked dirty.
    void Set(std::string_view property, Value value);
    std::map<std::string, Value, std::less<>> const& Properties() const { return properties; }

private:
    std::string program;
    std::map<std::string, Value, std::less<>> properties;
};
