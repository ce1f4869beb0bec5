// Shows as much of a larger picture as fills its rectangle without distortion.
#pragma once
#include "engine/graphics/Image.h"

class CroppedImage : public Image {
public:
    std::shared_ptr<Sprite const> const& SourceSprite() const { return source; }
    void SetSourceSprite(std::shared_ptr<Sprite const> to);
    // Where the window sits in what is cut away: 0 is left or below, 1 right or above.
    Vector2 Anchor() const { return anchor; }
    void SetAnchor(Vector2 to);
    // A further shift, in lengths of the side that is shown whole.
    Vector2 Offset() const { return offset; }
    void SetOffset(Vector2 to);

    void Start() override { Crop(); }
    void OnRectangleChanged() override;

private:
    friend struct Describe<CroppedImage>;
    void Crop();

    std::shared_ptr<Sprite const> source;
    Vector2 anchor{0.5f, 0.5f};
    Vector2 offset;
};
