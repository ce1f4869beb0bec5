// A picture with a pattern stamped all over it: the background of a player's card or row.
#pragma once
#include "ui/graphics/ImageExtender.h"

class TileStampImage : public ImageExtender {
public:
    // Takes the pattern of a stamp item; without a reference the picture is plain again. rewards/ supplies it.
    void ApplyProperties(std::string const& stampReference);
    // Seen when the material is next made.
    void OverrideStampImage(std::shared_ptr<Sprite const> to) { stamp = std::move(to); }

    void Start() override { UpdateMaterial(); }

private:
    friend struct Describe<TileStampImage>;
    void UpdateMaterial();
    void ModifyVertex(Vertex& vertex) const override;

    std::shared_ptr<Sprite const> stamp;
    Color stampColor{1, 1, 1, 0.25f};
    Vector2 size{64, 64}; // of one tile
    Vector2 offset;       // in tiles
    float stampRotation = 0;
};

// The same for a plain picture beside it, with upright tiles of the stamp's own size.
class TiledStamp : public Component {
public:
    void SetStampSprite(std::shared_ptr<Sprite const> to);
    void Start() override { SetStampSprite(stamp); }

private:
    friend struct Describe<TiledStamp>;
    std::shared_ptr<Sprite const> stamp;
    Color stampColor{1, 1, 1, 0.25f};
};
