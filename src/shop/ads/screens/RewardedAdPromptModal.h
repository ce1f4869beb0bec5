// Offers one reward for one ad, and turns into the dialog that hands it over. Closing it before counts as a no.
#pragma once
#include "core/time/DateTime.h"
#include "shop/ads/RewardedAdPromptModalData.h"
#include "ui/dialogs/GenericModal.h"

class GrantedRewards;
class RewardedAdButtonController;
class TweenAnimator;

class RewardedAdPromptModal : public GenericModal {
public:
    using Data = RewardedAdPromptModalData;
    static constexpr std::chrono::seconds MAX_ANIMATION_TIME_FOR_CLOSE_DELAY{3};
    static constexpr float CLOSE_DELAY_AFTER_CLAIM = 0.55f;

    void Initialize(Data const& offer);

private:
    friend struct Describe<RewardedAdPromptModal>;
    enum class Stage { Offering, Claimable, Claiming, Closed };

    void OnAdWatched();
    void OnCloseRequest();
    void AnimateClaim();
    void AfterAnimateClaim(DateTime claimAnimationStartTime);
    void CloseAction(bool isOnRewardedAdDecline);

    Ref<TweenAnimator> tweenAnimator;
    Ref<ItemAmountDisplay> rewardDisplay;
    Ref<RewardedAdButtonController> rewardedAdButtonController;
    Ref<JButton> claimButton;
    Ref<JButton> closeButton;
    Ref<Text> title;
    Ref<Text> description;
    Data data;
    std::shared_ptr<GrantedRewards> reward; // once the ad was watched
    Stage stage = Stage::Closed;
};
