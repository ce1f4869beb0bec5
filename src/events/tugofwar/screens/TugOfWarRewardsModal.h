// The result of a tug of war, and the rewards that it brings. The player leaves by claiming them.
#pragma once
#include "events/tugofwar/TugOfWarRewards.h"
#include "ui/dialogs/GenericModal.h"

class ItemAmountDisplay;
class Text;
class TugOfWarSlider;

class TugOfWarRewardsModal : public GenericModal {
public:
    void Initialize(Model::TugOfWarRewardData const& result);
    // Claims, as the button does.
    bool HandleBackButton() override;
    // Of the button that leads to the final table, where that is known.
    void SetOnDetailsButton(Callback action);

    // The flying rewards and the experts that they bring show above it.
    bool HideWhenOtherModalShowsOnTop() const override { return false; }

private:
    friend struct Describe<TugOfWarRewardsModal>;

    void OnClaimButton();
    void AnimateCurrencyRewardClaim(Model::ItemAmountWithData const& reward, ItemAmountDisplay const& source,
                                    Callback onComplete);
    void AnimateRemainingRewardClaims(GrantedRewards const& granted, Callback onComplete);
    void Close();

    Ref<TugOfWarSlider> slider;
    Ref<SceneObject> particles;
    Ref<Text> title;
    Ref<Text> teamStatus;
    Ref<Text> userRank;
    Ref<ItemAmountDisplay> userReward;
    Ref<ItemAmountDisplay> teamReward;
    Ref<SceneObject> teamRewardSection;
    Ref<JButton> claimButton;
    Ref<JButton> detailsButton;

    Model::TugOfWarRewardData data;
};
