// The letters of a text as triangles: each stands on whole pixels and shows its picture at the size it was drawn, so
// that even small text is sharp.
#pragma once
#include <memory>
#include <vector>

#include "engine/graphics/Mesh.h"
#include "engine/text/GlyphPage.h"
#include "engine/text/TextLayout.h"

class TextMesh {
public:
    // What lies under the letters.
    struct Backing {
        Color outlineColor;
        Vector2 shadow;
        Color shadowColor;
    };

    // `ownPixels` are those that a unit takes on screen; the layout is drawn at `ownScale`.
    void Begin(TextLayout const& of, float ownScale, float ownPixels);
    // From the left end of its baseline.
    void AddLine(TextLayout::Line const& line, Vector2 at, bool strike);
    void Fill(Mesh& mesh, Color const& color, float outline);
    // Puts outline and shadow under what effects have made of the mesh.
    void AddBacking(Mesh& mesh, Backing const& backing) const;

    std::shared_ptr<GlyphPage> const& Page() const { return page; }
    float Pixels() const { return pixels; }

private:
    // How much further an outlined letter reaches than its plain form, and its own picture.
    struct Outlined {
        Vector2 upperLeft;
        Vector2 lowerRight;
        Rect texture;
    };
    void AddBar(TextLayout::Letter const& first, TextLayout::Letter const& last, float lineStart, Vector2 at);
    void Outline(Mesh& mesh, std::size_t firstVertex) const;

    TextLayout const* layout = nullptr;
    float scale = 1;
    float pixels = 0;
    std::shared_ptr<GlyphPage> page;
    std::vector<Outlined> outlined;
};
