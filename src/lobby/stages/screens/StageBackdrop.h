// The light of a stage over the whole screen. It fades from one stage's into the next.
#pragma once
#include "engine/assets/AssetTable.h"
#include "engine/objects/Component.h"

class Image;

class StageBackdrop : public Component {
public:
    void Show(std::string const& stageReference) { Show(stageBackgrounds->Get(stageReference)); }
    void Show(std::shared_ptr<Sprite const> const& light);

private:
    friend struct Describe<StageBackdrop>;

    std::shared_ptr<SpriteDictionary const> stageBackgrounds;
    Ref<Image> before;
    Ref<Image> now;
    std::shared_ptr<Sprite const> shown;
};
