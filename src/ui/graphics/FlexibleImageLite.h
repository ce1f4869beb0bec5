// A rectangle with four round corners and four colours, filled or only outlined. It is at most nine quads, however
// large the radii are: the shader draws the curves.
#pragma once
#include "engine/graphics/Image.h"

class FlexibleImageLite : public Image {
public:
    FlexibleImageLite();

    // The picture's own colour, then top left, top right, bottom left and bottom right.
    using FiveColors = std::array<Color, 5>;
    FiveColors Colors() const { return {color, colorTopLeft, colorTopRight, colorBottomLeft, colorBottomRight}; }
    void SetColors(FiveColors const& to);
    void SetColorTop(Color const& to) { SetColors({color, to, to, colorBottomLeft, colorBottomRight}); }
    void SetColorBottom(Color const& to) { SetColors({color, colorTopLeft, colorTopRight, to, to}); }

    // Against the clock: top right, top left, bottom left, bottom right.
    Vector4 BorderRadii() const { return borderRadii; }
    void SetBorderRadii(Vector4 to);
    // 0 fills the shape.
    float BorderWidth() const { return borderWidth; }
    void SetBorderWidth(float to);

    void BuildMesh(Mesh& mesh) override;

private:
    friend struct Describe<FlexibleImageLite>;
    struct Builder;

    Color colorTopLeft;
    Color colorTopRight;
    Color colorBottomLeft;
    Color colorBottomRight;
    float antiAliasingEdge = 1;
    float borderWidth = 0;
    Vector4 borderRadii;
    bool cropSprite = false;
};
