// The picture of a gift box: its lid, its body and the emblem that it wears.
#pragma once
#include "engine/assets/AssetTable.h"
#include "engine/graphics/Image.h"

class Box : public Component {
public:
    // A box that the data doesn't know looks like the first one; without a stage, the player's highest lends its
    // emblem.
    void Initialize(std::string const& giftBoxReference, std::string const& stageReference = "");
    void UpdateBox(std::string const& giftBoxReference, std::string const& stageReference = "") {
        Initialize(giftBoxReference, stageReference);
    }

private:
    friend struct Describe<Box>;

    std::shared_ptr<Sprite const> StageTopper(std::string const& stageReference) const;

    std::shared_ptr<SpriteDictionary const> boxImagesDictionary;
    Ref<Image> boxTopImage;
    Ref<Image> boxBottomImage;
    Ref<Image> boxTopperImage;
};
