// Shows the picture that a table has for a key.
#pragma once
#include "engine/assets/AssetTable.h"
#include "engine/graphics/Image.h"

namespace View {
class SpriteLookup : public Component {
public:
    void SetImage(std::string_view key) { targetImage->SetSprite(spriteDictionary->Get(key)); }

private:
    friend struct Describe<SpriteLookup>;

    std::shared_ptr<SpriteDictionary const> spriteDictionary;
    Ref<Image> targetImage;
};
}
