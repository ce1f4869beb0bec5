// A slanting line with soft edges across a text: this price is no longer asked.
#pragma once
#include "engine/graphics/Graphic.h"

class StrikeOutText : public Graphic {
public:
    StrikeOutText() { tappable = false; }

    // What the letters cover.
    Rect const& Bounds() const { return textBounds; }
    void SetBounds(Rect const& to);

    void BuildMesh(Mesh& mesh) override;

private:
    float lineWidth = 3.5f;
    float softEdge = 0.75f;
    Vector2 overhang{2, -4};
    Rect textBounds;
};
