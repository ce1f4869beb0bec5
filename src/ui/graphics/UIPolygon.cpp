/*
 * Places the corners on the ellipse that fits the rectangle and joins them in one of two ways. In
 * one colour they form a fan of shared vertices; with colours for all sides, each side gets a
 * separate triangle from the middle.
 */
#include "ui/graphics/UIPolygon.h"

#include "core/scene/LayoutExtensions.h"
#include "engine/assets/Registered.h"
#include "engine/graphics/GraphicFields.h"

#include <numbers>

template <> struct Describe<UIPolygon> {
    using Base = Graphic;
    static constexpr std::string_view name = "UIPolygon";
    static constexpr FieldList fields{Member<&UIPolygon::rotation>, Member<&UIPolygon::numberOfSides>,
                                      Member<&UIPolygon::perTriangleColors>};
};
template struct Registered<UIPolygon>;

void UIPolygon::BuildMesh(Mesh& mesh) {
    // Fewer than three sides draw nothing, and a negative number never reaches the unsigned cast.
    if (numberOfSides < 3) return;
    auto const sides = static_cast<std::uint32_t>(numberOfSides);
    Rect const& place = Transform().Rectangle();
    auto const corner = [&](std::uint32_t index) {
        float const angle = rotation + float(index) * 2 * std::numbers::pi_v<float> / float(sides);
        // In a rectangle of 200 by 100, corners lie up to 100 sideways and 50 upwards from the
        // middle.
        return place.Center() + VectorExtensions::RadiansToVector2(angle) * place.Size() / 2;
    };
    auto const add = [&](Vector2 point, Color const& shade) { mesh.AddVertex({point.x, point.y, 0}, shade.ToBytes()); };

    if (perTriangleColors.size() < sides) {
        for (std::uint32_t i = 0; i < sides; ++i) add(corner(i), color);
        // Every triangle starts at corner 0, so six sides need only four triangles.
        for (std::uint32_t i = 1; i + 1 < sides; ++i) mesh.AddTriangle(0, i, i + 1);
        return;
    }
    for (std::uint32_t i = 0; i < sides; ++i) {
        // Adding sides keeps the index before 0 from wrapping below zero: with 5 sides, corner 0
        // pairs with 4. Beyond that the angle is a full turn more, which is the same place.
        // Vertices aren't shared, as each carries its triangle's colour.
        for (Vector2 const point : {place.Center(), corner(i + sides - 1), corner(i)}) add(point, perTriangleColors[i]);
        mesh.AddTriangle(3 * i, 3 * i + 1, 3 * i + 2);
    }
}
