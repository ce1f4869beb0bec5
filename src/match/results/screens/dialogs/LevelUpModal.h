// Celebrates a new level. Its gems, which are the player's already, fly to the top bar; an ad doubles them.
#pragma once
#include "core/flow/ActionQueue.h"
#include "match/results/ResultsPayloads.h"
#include "ui/dialogs/GenericModal.h"

class RewardedAdButtonController;
class Text;

class LevelUpModal : public GenericModal {
public:
    using Data = LevelUpModalData;
    void Initialize(Data const& data);
    // Claims, as the button does.
    bool HandleBackButton() override;

private:
    friend struct Describe<LevelUpModal>;
    void BeforeShow() override;
    void OnRewardedAdViewed();
    void UpdateGemAmount();
    void AnimateRewards();
    void AnimateGem();

    Ref<RewardedAdButtonController> watchAdButton;
    Ref<JButton> continueButton;
    Ref<Text> userLevelText;
    Ref<SceneObject> gemIcon;
    Ref<Text> gemRewardAmountText;
    Ref<JButton> fullscreenButton;

    int gemRewardAmount = 0;
    Callback onCloseCallback;
    SkippableActionQueue flight{*this};
};
