/*
 * Scales each point's x by its height and its y by its sideways position, so that opposite edges
 * come to differ in length. All four factors work at once, measured against the extents of the
 * mesh as it arrives.
 */
#include "ui/graphics/PerspectiveDistortEffect.h"

#include "engine/assets/Registered.h"

template <> struct Describe<PerspectiveDistortEffect> {
    static constexpr std::string_view name = "PerspectiveDistortEffect";
    static constexpr FieldList fields{
        Member<&PerspectiveDistortEffect::topDistortFactor>,
        Member<&PerspectiveDistortEffect::bottomDistortFactor>,
        Member<&PerspectiveDistortEffect::rightDistortFactor>,
        Member<&PerspectiveDistortEffect::leftDistortFactor>,
    };
};
template struct Registered<PerspectiveDistortEffect>;

void PerspectiveDistortEffect::ModifyMesh(Mesh& mesh) {
    if (mesh.positions.empty()) return;
    // These are copies of the outermost points, so the extents hold still while the loop
    // overwrites the positions.
    auto const [left, right] = std::ranges::minmax(mesh.positions, {}, &Vector3::x);
    auto const [bottom, top] = std::ranges::minmax(mesh.positions, {}, &Vector3::y);
    // An edge that lies on the pivot squeezes nothing.
    auto const squeeze = [](float factor, float edge, float at) { return edge == 0 ? 0 : factor * (edge - at) / edge; };
    for (Vector3& point : mesh.positions) {
        // The old x is needed for y after point.x has already changed.
        auto const [x, y, z] = point;
        // With y from -50 to 50 and a bottom factor of 0.2, x is kept at the top, is 0.8 of itself
        // at y 0 and 0.6 at the bottom.
        point.x = x * (1 - squeeze(bottomDistortFactor, top.y, y) - squeeze(topDistortFactor, bottom.y, y));
        point.y = y * (1 - squeeze(rightDistortFactor, right.x, x) - squeeze(leftDistortFactor, left.x, x));
    }
}
