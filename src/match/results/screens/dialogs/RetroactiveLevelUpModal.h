// Levels that the player gained outside of a match: the old level counts up to the new one, and their reward follows.
#pragma once
#include "core/flow/ActionQueue.h"
#include "engine/motion/Tween.h"
#include "match/results/ResultsPayloads.h"
#include "ui/dialogs/GenericModal.h"

class ItemAmountDisplay;
class Text;

class RetroactiveLevelUpModal : public GenericModal {
public:
    using Data = RetroactiveLevelUpModalData;
    void Initialize(Data const& newData);
    // Claims, as the button does, once it is there.
    bool HandleBackButton() override;

private:
    friend struct Describe<RetroactiveLevelUpModal>;
    void OnShowComplete() override;
    void AnimateLevelIncrease();
    void CountUp(Callback onComplete);
    void ShowLevel(int level);
    void AnimateRewardsAndCloseModal();

    Ref<Text> headerLevelText;
    Ref<Text> currentLevelText;
    Ref<Text> addedLevelsText;
    Ref<SceneObject> arrowUpIcon;
    Ref<ItemAmountDisplay> rewardDisplay;
    Ref<JButton> continueButton;
    Data data;
    bool counted = false; // it does not begin again when it comes back from below another dialog
};
