// The light of the stage behind a screen of the match; a stage without one leaves the night sky.
#pragma once
#include "engine/assets/AssetTable.h"
#include "engine/objects/Component.h"

class Image;
namespace Game {
class IDecorator;
}

class MatchBackdrop : public Component {
public:
    void Show(Game::IDecorator const& decorator);

private:
    friend struct Describe<MatchBackdrop>;

    std::shared_ptr<SpriteDictionary const> stageSpriteDictionary;
    Ref<Image> stageImage;
    bool showsPlace = false; // and not only its light
};
