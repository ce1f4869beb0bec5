// Shows the emblem of the system that the game runs on.
#pragma once
#include "engine/assets/AssetTable.h"
#include "engine/graphics/Image.h"

class PlatformIcon : public Component {
public:
    void Awake() override { image->SetSprite(icons->Get("android")); }

private:
    friend struct Describe<PlatformIcon>;

    std::shared_ptr<SpriteDictionary const> icons;
    Ref<Image> image;
};
