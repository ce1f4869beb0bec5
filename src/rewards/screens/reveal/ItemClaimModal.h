// Announces a reward that the player takes with a tap. Closing the dialog takes it too.
#pragma once
#include "rewards/RewardPayloads.h"
#include "ui/dialogs/GenericModal.h"

#include <deque>

class ItemAmountDisplay;
class Text;
class TweenAnimator;

class ItemClaimModal : public GenericModal {
public:
    using Data = ItemClaimModalData;

    // What is asked for while another prize is on show comes after it.
    void Initialize(Data const& newData);
    void AnimateClaim();
    void ReturnTopBarToPreviousState();

    // The one that is shown: the first of the grant.
    std::optional<Model::ItemAmount> Item() const;

protected:
    void OnShowComplete() override;
    void OnHideComplete() override { ReturnTopBarToPreviousState(); }

private:
    friend struct Describe<ItemClaimModal>;

    void ShowClaimButton();
    void GoOn(Callback const& onComplete);

    Ref<TweenAnimator> tweenAnimator;
    Ref<ItemAmountDisplay> rewardDisplay;
    Ref<JButton> claimButton;
    Ref<Text> title;
    Ref<Text> rewardDescription;
    Ref<Text> claimButtonText;
    Ref<SceneObject> confettiObject;

    Data data;
    std::deque<Data> following;
    bool onShow = false;
    bool claimed = false;
};
