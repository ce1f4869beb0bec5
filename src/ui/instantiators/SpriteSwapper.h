// A picture that is only there while it has something to show.
#pragma once
#include "engine/graphics/Image.h"

class SpriteSwapper : public Component {
public:
    void SetSprite(std::shared_ptr<Sprite const> sprite);

private:
    friend struct Describe<SpriteSwapper>;

    Ref<Image> image;
};
