// Sells the streak pass, and shows which prizes it brings at once.
#pragma once
#include "events/streaks/GiftBoxStreakModalData.h"
#include "ui/dialogs/GenericModal.h"
#include "ui/instantiators/MultiPrefabInstantiator.h"
#include "ui/tween/TweenCollection.h"

class ScrollView;

// Describe is a friend because the field list that exposes this dialog's references names private
// members by pointer.
class GiftBoxStreakPremiumPurchaseModal : public GenericModal {
public:
    using Data = GiftBoxStreakPremiumPurchaseModalData;

    void Initialize(Data const& data);

protected:
    // A page scroll may still be running when the dialog closes. It is stopped before hiding
    // begins, so the tween no longer moves the reward grid while the dialog goes away.
    void BeforeHide() override { scrollToPageTween.Cancel(); }

private:
    friend struct Describe<GiftBoxStreakPremiumPurchaseModal>;

    void ShowPrice(Data const& data);
    void ShowRewards(std::vector<Model::ItemAmountWithData> const& rewards);
    void ScrollRewardsOnePage(bool nextPage);
    void UpdatePageArrowVisibility();

    Ref<SceneObject> frame;
    float height = 0;
    float heightWithOneRow = 0; // of rewards
    std::vector<Ref<SceneObject>> retroactiveRewardsLayoutContent;
    std::vector<Ref<SceneObject>> simpleLayoutContent;
    Ref<JButton> purchaseButtonHardCurrency;
    Ref<JButton> purchaseButtonIAP;
    Ref<Utilities::MultiPrefabInstantiator> rewardInstantiator;
    Ref<ScrollView> rewardGridScroller;
    int minimumNumberOfRewardsToEnableScrolling = 0;
    int numRewardsPerRow = 1;
    Ref<JButton> rewardPageUpArrow;
    Ref<JButton> rewardPageDownArrow;
    // Kept as a member so that a scroll begun in one call can be cancelled from another, as
    // BeforeHide does.
    RunningTween scrollToPageTween;
};
