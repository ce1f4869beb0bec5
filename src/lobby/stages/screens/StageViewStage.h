// One place of the carousel: its picture, what drifts through it, and a padlock until it opens.
#pragma once
#include "engine/assets/AssetTable.h"
#include "engine/objects/Component.h"
#include "lobby/stages/records/Stage.h"

class Image;
class TopPrizeWinnerView;
namespace Utilities {
class PrefabInstantiator;
}

class StageViewStage : public Component {
public:
    void Initialize(StageStore::Row stage);
    StageStore::Row const& StageModel() const { return stageData; }
    // Until the carousel has revealed it.
    bool IsLocked() const;

    void OnGainFocus();
    void OnLoseFocus();
    void UpdateUIElements();
    void ShowLocked(bool locked);

private:
    friend struct Describe<StageViewStage>;

    Ref<TopPrizeWinnerView> topPrizeWinnersView;
    std::shared_ptr<SpriteDictionary const> stageImagesDicionary;
    Ref<Utilities::PrefabInstantiator> stageEffects;
    Ref<Image> stageImage;
    Ref<SceneObject> unlockSection;
    Color lockedColor;
    StageStore::Row stageData;
};
