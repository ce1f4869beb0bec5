// "Best value", "Popular" or "Hot" on something for sale. Beginners are spared them.
#pragma once
#include "engine/objects/SceneObject.h"
#include "shop/records/ShopPlacements.h"

class StoreBadges : public Component {
public:
    using Type = StoreBadgeType;

    // True when one is shown.
    bool Init(Type type);

private:
    friend struct Describe<StoreBadges>;

    Ref<SceneObject> valueBanner;
    Ref<SceneObject> popularBanner;
    Ref<SceneObject> hotBadge;
};
