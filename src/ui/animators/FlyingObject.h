// An icon on its way to a counter, which it makes sparkle as it comes near. Whoever makes it also moves it.
#pragma once
#include "engine/assets/AssetTable.h"
#include "engine/frame/Routine.h"

class Image;

class FlyingObject : public Component {
public:
    // By the reference of a currency.
    void SetSprite(std::string_view key);
    void SetSprite(std::shared_ptr<Sprite const> sprite);

    void PlayEffectOnTarget(SceneObject& target);

private:
    friend struct Describe<FlyingObject>;

    Routine AwaitArrival(Ref<SceneObject> target);

    std::shared_ptr<SpriteDictionary const> currencyDictionary;
    Ref<Image> icon;
    std::shared_ptr<Template const> effect;
};
