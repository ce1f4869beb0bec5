/*
 * Draws a gradient as a strip of quads with one pair of vertices for each colour key, leaving the
 * blending between keys to the interpolation of vertex colours. Changing the gradient marks the
 * image dirty, and BuildMesh then lays the strip out again.
 */
#include "ui/graphics/GradientImage.h"

#include "core/scene/ColorExtensions.h"
#include "core/scene/LayoutExtensions.h"
#include "engine/assets/Registered.h"
#include "engine/graphics/ImageFields.h"

template <> struct Describe<GradientImage> {
    using Base = Image;
    static constexpr std::string_view name = "GradientImage";
    static constexpr FieldList fields{Member<&GradientImage::orientationTop>, Member<&GradientImage::horizontal>,
                                      Member<&GradientImage::gradient>};
};
template struct Registered<GradientImage>;

void GradientImage::SetGradient(::Gradient to) {
    gradient = std::move(to);
    MarkDirty();
}

void GradientImage::LerpGradient(::Gradient const& start, ::Gradient const& end, float lerp) {
    GradientExtensions::Lerp(gradient, start, end, lerp);
    MarkDirty();
}

void GradientImage::BuildMesh(Mesh& mesh) {
    // One key has no second edge to span a quad with, so nothing is drawn.
    if (gradient.colors.size() < 2) return;
    Rect const place = DrawingRect();
    // When alphas run out, the last one is used again: with three colours and two alphas, the
    // third colour takes the second alpha.
    for (std::size_t i = 0; i < gradient.colors.size(); ++i) {
        auto const& key = gradient.colors[i];
        // Alpha keys go with colour keys by their number, not by their time.
        float const alpha =
            gradient.alphas.empty() ? 1 : gradient.alphas[std::min(i, gradient.alphas.size() - 1)].alpha;
        // Seen from the far end, a key at 0.2 sits at 0.8.
        float const along = orientationTop ? 1 - key.time : key.time;
        for (float const across : {0.f, 1.f})
            AddVertexAt(mesh,
                        place.Min() + place.Size() * (horizontal ? Vector2{along, across} : Vector2{across, along}),
                        key.color.WithAlpha(alpha) * color);
    }
    // The strip joins neighbouring pairs, so three keys give six vertices and two quads.
    MeshBuilderExtensions::AddTriangleStrip(mesh, static_cast<int>(gradient.colors.size()) - 1);
}
