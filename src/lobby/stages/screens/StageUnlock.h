// The celebration of a stage or room that has just opened: its picture, its experts, and then its welcome gift.
#pragma once
#include "lobby/screens/home/HomeSubView.h"
#include "lobby/stages/StageUnlocking.h"

class ExpertMenuItem;
class JButton;
class StageBackdrop;
class StageViewStage;
class Text;
class TweenAnimator;
namespace Utilities {
class MultiPrefabInstantiator;
}

namespace View {

class ItemDisplay;

class StageUnlock : public HomeSubView {
public:
    using Data = StageUnlockData;

    // The gift is the player's from here on.
    void Initialize(Data const& newData, Callback close);

    void OnShown() override;
    void OnClosed() override;
    bool HandleBackButton() override;

private:
    friend struct Describe<StageUnlock>;
    void End(Callback const& close);
    static void ShowGift(Model::Stage const& stage, GrantedRewards const& gift, Callback onComplete);
    void ShowTexts(Model::Stage const& stage);
    void ShowExperts(Model::Stage const& stage);
    void InitializeBetScaleSection(Model::Stage const& stage);

    Ref<StageBackdrop> backdrop;
    Ref<StageViewStage> picture;
    Ref<Text> headline;
    Ref<Text> stageName;
    Ref<Text> stageInfo;
    Ref<Utilities::MultiPrefabInstantiator> expertInstantiator;
    Ref<ExpertMenuItem> legendaryCard;
    Ref<SceneObject> betScaleSection;
    Ref<ItemDisplay> betScaleBox;
    Ref<JButton> tapAnywhereButton;
    Ref<TweenAnimator> animator;

    Data data;
    std::shared_ptr<GrantedRewards> unseenGift; // off the top bar
};

}
