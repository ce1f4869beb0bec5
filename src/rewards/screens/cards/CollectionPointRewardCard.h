// The art of a card with an event's points.
#pragma once
#include "engine/graphics/Image.h"

class CollectionPointRewardCard : public Component {
public:
    // Without a picture it shows nothing.
    void Initialize(std::shared_ptr<Sprite const> pointIcon);

private:
    friend struct Describe<CollectionPointRewardCard>;

    Ref<Image> icon;
};
