// The screen of one capsule machine: the prize on show in its globe, the button that turns it with the price, the bets,
// the reward for an empty machine, and the capsules in its window. It shows what its controller hands it and reports
// two things: that the player turns, and that he bets otherwise.
#pragma once
#include "core/flow/ActionQueue.h"
#include "engine/frame/Waiting.h"
#include "events/capsules/VedodovurMachineViewModel.h"
#include "events/capsules/screens/VedodovurAssetFetchers.h"
#include "ui/tween/TweenCollection.h"

// Names are enough here, as the view holds these types through Ref; the .cpp files that call into
// them include their headers.
class Animator;
class BetButtons;
class CapsuleHeap;
class Image;
class ItemAmountDisplay;
class JButton;
class LabelBadge;
class ScrollList;
class ScrollView;
class Text;
class TintGroup;
class VedodovurViewCapsule;
namespace Utilities {
class MultiPrefabInstantiator;
}

// Whatever takes an onComplete here returns at once and plays on afterwards, so a caller that must
// wait for the end has to continue from the callback and not from the next line.
class IVedodovurMachineView {
public:
    using ChangeBet = std::function<void(VedodovurFinalizedBetTier const&)>;

    virtual ~IVedodovurMachineView() = default;
    // The theme config is shared, and the view has a member for it. The asset fetcher comes as a
    // plain reference and has no member, so a later need for assets has to be planned for during
    // this call.
    virtual void Initialize(Callback pullItem, ChangeBet changeBet,
                            std::shared_ptr<IVedodovurMachineViewThemeConfig> themeConfig,
                            IVedodovurAssetFetcher const& assetFetcher) = 0;
    // Where the discount's tag hangs now.
    virtual Utilities::MultiPrefabInstantiator& GetDiscountTagInstantiator() const = 0;
    // Shows the full price; the queue, which is not started, lowers it.
    virtual ActionQueue CreateAnimationQueueForViewDiscount(VedodovurMachineViewModel const& viewData) = 0;
    virtual void DisableInteractivity() = 0;
    virtual void EnableInteractivity(bool firstTime) = 0;
    virtual void UpdateView(bool firstUpdate, bool pullLocked, VedodovurMachineViewModel const& viewData) = 0;
    // With firstTime the first cycle starts without the wait of 2.2 seconds. The delay of 2
    // seconds inside each cycle comes on top in both cases.
    virtual void BeginIdleAnimations(bool firstTime) = 0;
    // Stops the waiting start as well as a running cycle. AnimatePullItem calls it without asking
    // whether either exists.
    virtual void CancelIdleAnimations() = 0;
    // onComplete runs while the play button is still hidden; the button comes back 0.16 seconds
    // later.
    virtual void AnimatePullItem(VedodovurMachinePuller::PullItemResult const& pullItemResult, Callback onComplete) = 0;
    virtual void AnimateEarnCompletionReward(GrantedRewards const& grantedRewards, Callback onComplete) = 0;
    // The view's data change at the switchover, when everything has counted to the new bet.
    virtual void AnimateBetChange(VedodovurMachineViewModel const& dataWithNewBet, Callback onBetSwitchover,
                                  Callback onComplete) = 0;
};

// "3/12"
class VedodovurNumItemsCollectedDisplay : public Component {
public:
    void Initialize(int numCapsulesRemaining, int numCapsulesTotal);

private:
    // Describe takes pointers to private members, so it has to be a friend.
    friend struct Describe<VedodovurNumItemsCollectedDisplay>;
    Ref<Text> numItemsCollectedText;
};

class VedodovurMachineView : public Component, public IVedodovurMachineView {
public:
    // Public because the tween helpers of the animation file stand outside the class. The counts
    // take the whole 0.55 seconds and the pops take 0.275 for each half; the parts of a bet change
    // end together only as long as both derive from this number.
    static constexpr float BET_TRANSITION_ANIMATION_TIME = 0.55f;

    void Initialize(Callback pullItem, ChangeBet changeBet,
                    std::shared_ptr<IVedodovurMachineViewThemeConfig> themeConfig,
                    IVedodovurAssetFetcher const& assetFetcher) override;
    // Valid only once discountTagInstantiatorToUse has been set, since it is dereferenced here.
    Utilities::MultiPrefabInstantiator& GetDiscountTagInstantiator() const override {
        return *discountTagInstantiatorToUse;
    }
    void DisableInteractivity() override { SetInteractable(false); }
    void EnableInteractivity(bool firstTime) override;
    void UpdateView(bool firstUpdate, bool pullLocked, VedodovurMachineViewModel const& viewData) override;
    // Also the first step of CreateAnimationQueueForViewDiscount, which needs the full price on
    // the button before it can count down from it.
    void ResetVedodovurDiscountView(VedodovurMachineViewModel const& viewData);

    // VedodovurMachineViewAnimations.cpp
    ActionQueue CreateAnimationQueueForViewDiscount(VedodovurMachineViewModel const& viewData) override;
    void BeginIdleAnimations(bool firstTime) override;
    void CancelIdleAnimations() override;
    void AnimatePullItem(VedodovurMachinePuller::PullItemResult const& pullItemResult, Callback onComplete) override;
    void AnimateEarnCompletionReward(GrantedRewards const& grantedRewards, Callback onComplete) override;
    void AnimateBetChange(VedodovurMachineViewModel const& dataWithNewBet, Callback onBetSwitchover,
                          Callback onComplete) override;

private:
    friend struct Describe<VedodovurMachineView>;
    using ItemsByCapsule = OrderedMap<std::string, Model::ItemAmountWithData>;
    using Capsules = std::vector<VedodovurCapsuleViewData>;
    // A prize together with the capsule it came from. For a pull, EnqueueReveal fills it with the
    // result's capsule reference and the first item granted.
    struct CapsuleReferenceAndItem {
        std::string CapsuleReference;
        Model::ItemAmountWithData Item;
    };

    // Static because it reads nothing of the view: AnimateBetChange also uses it on the capsules
    // of the new bet, while the members still hold those of the old one.
    static ItemsByCapsule ByCapsule(Capsules const& capsules);
    void SetInteractable(bool on);

    void SetUpBetScaling(VedodovurMachineViewModel const& viewData);
    void SetUpBetButtons(VedodovurMachineViewModel const& viewData);
    void BeginBetChangeFlow();
    // Takes a float because a changing bonus passes through fractions: from 2 to 3 it is handed
    // 2.5 halfway.
    void SetBetBonusBadgeMultiplierText(float multiplier);

    // AnimateBetChange calls this before the switchover, so the costs have to come from the
    // argument; currentViewData still belongs to the old bet then.
    void SetUpPlayButtonCostDisplay(VedodovurMachineViewModel const& viewData);
    void SetupRewardPickerCost(Model::ItemAmount const& cost);
    void SetupRewardPickerCostAsDiscount(Model::ItemAmount const& discountedCost, Model::ItemAmount const& baseCost,
                                         float discountPercent);
    Vector2 RaisedCostPosition() const;

    void SetUpRewardPickerContainer(bool firstUpdate, bool pullLocked, VedodovurMachineViewModel const& viewData);
    void SetRewardPickerToDisplayReward(CapsuleReferenceAndItem reward);
    void SetRewardPickerToDisplayRandomRemainingReward();
    // This and the other two functions with a t are steps of a bet change, called again and again
    // while t runs from 0 to 1. They get the new bet's data as an argument because the view's own
    // data change only afterwards.
    void UpdateRewardPickerCurrentlyDisplayedItem(ItemsByCapsule const& upToDateItems, float t);

    void SetUpCollectionCompleteDisplay(VedodovurMachineViewModel const& viewData);
    void SetUpCompletionRewardSection(bool initialSetup, std::optional<VedodovurCapsuleViewData> const& reward);
    void SetCompletionReward(Model::ItemAmountWithData const& reward);
    void UpdateCompletionReward(Model::ItemAmountWithData const& reward, float t);

    void SetUpFeaturedItemsList(Capsules const& capsules);
    void UpdateUnclaimedFeaturedItems(Capsules const& capsules, float t);

    // One change of prize, which starts the next one itself while more than one prize remains.
    void RunIdleCycle();
    // The two Enqueue functions only append to the caller's queue. What they read outside the
    // queued steps is the state at the time of building, not of playing.
    void EnqueueShuffle(ActionQueue& queue);
    void EnqueueReveal(ActionQueue& queue, VedodovurMachinePuller::PullItemResult const& result);
    void AnimateBetBonusBadgeTransition(float oldBonus, float newBonus, Callback onComplete);
    void AnimateRewardPickerBetChangePop(Callback onComplete);

    // The machine and what dresses it.
    Ref<Utilities::PrefabInstantiator> mainSectionBackgroundContainer;
    Ref<Utilities::PrefabInstantiator> topSectionBackgroundContainer;
    Ref<Utilities::PrefabInstantiator> bottomSectionBackgroundContainer;
    Ref<Utilities::PrefabInstantiator> rewardPickerBackgroundContainer;
    Ref<SceneObject> bottomSectionBackgroundOverlay;
    Ref<Utilities::PrefabInstantiator> emblem;
    Ref<CapsuleHeap> heap;
    Ref<SceneObject> handle;

    // The prize on show.
    Ref<SceneObject> rewardPickerContainer;
    // The idle cycle and the reveal both scale its object, so whoever stops one of them midway has
    // to put the scale back to 1.
    Ref<ItemAmountDisplay> rewardPickerItemDisplay;
    Ref<SceneObject> rewardPickerStarburst;
    // Gets the triggers Land, Open and Empty in this order with each pull; its animator must know
    // them by these names.
    Ref<Animator> rewardPickerCapsule;

    // Turning, and what it costs.
    Ref<JButton> playButton;
    Ref<Utilities::MultiPrefabInstantiator> discountTagInstantiatorNoBetButtons;
    Ref<Utilities::MultiPrefabInstantiator> discountTagInstantiatorBettingEnabled;
    Ref<Text> rewardPickerCostText;
    Ref<Text> rewardPickerOldCostText;
    Ref<Utilities::PrefabInstantiator> rewardPickerCostIconContainer;
    Ref<Utilities::PrefabInstantiator> rewardPickerOldCostIconContainer;
    Ref<SceneObject> rewardPickerButtonTextLayoutRect;
    Ref<SceneObject> rewardPickerOldCostObject;
    Ref<SceneObject> textStrikeout;
    float rewardPickerTextAnimOffset = 0;
    // The times of the discount's queue, declared in another order than they play: the move,
    // costValueChangeAnimDelay, a count of 0.5 seconds, oldCostActiveAnimDelay, then
    // costStrikeoutAnimDelay. Each delay starts when the step before it ends. With a move of 0.2
    // and delays of 0.1, 0.3 and 0.2, the old cost appears at 1.1 seconds and its strikeout at
    // 1.3.
    float rewardPickerButtonTextAnimMoveTime = 0;
    float oldCostActiveAnimDelay = 0;
    float costStrikeoutAnimDelay = 0;
    float costValueChangeAnimDelay = 0;

    // Bets.
    Ref<BetButtons> betButtons;
    Ref<SceneObject> betDescriptionContainer;
    Ref<LabelBadge> betBonusBadge;
    Ref<JButton> betInfoButton;

    // The reward for an empty machine.
    Ref<SceneObject> collectionCompleteContainer;
    Ref<Utilities::PrefabInstantiator> collectionCompleteVedodovurIconContainer;
    Ref<Utilities::PrefabInstantiator> collectionCompleteItemIconContainer;
    Ref<SceneObject> completionRewardContainer;
    Ref<Image> completionRewardContainerBackground;
    Ref<JButton> completionRewardButton;
    Ref<ItemAmountDisplay> completionRewardItemDisplay;
    Ref<SceneObject> completionRewardCheckmark;
    Ref<SceneObject> completionRewardStarburst;
    Ref<TintGroup> completionRewardTintGroup;

    // The window.
    Ref<ScrollList> featuredItemsList;
    Ref<ScrollView> featuredItemsListScrollRect;
    Ref<VedodovurNumItemsCollectedDisplay> numItemsCollectedDisplay;

    std::shared_ptr<IVedodovurMachineViewThemeConfig> themeConfig;
    ChangeBet tellControllerToChangeBet;
    VedodovurThemedObject machineIconObj;
    // Keeps the old bet during AnimateBetChange, which takes the old bonus from here.
    VedodovurMachineViewModel currentViewData;
    // Its size decides whether a pull shuffles and whether the idle cycle goes on, so it has to
    // follow what is left in the machine.
    ItemsByCapsule allRemainingItemsInMachineByCapsuleReference;
    std::optional<CapsuleReferenceAndItem> currentlyDisplayedReward;
    std::optional<Model::ItemAmountWithData> currentlyDisplayedCompletionReward;
    // The window's capsules by reference. A pull whose capsule has no entry here, or an empty one,
    // plays without the scroll and the tick.
    OrderedMap<std::string, Ref<VedodovurViewCapsule>> featuredItemsByCapsuleReference;
    std::optional<Vector2> rewardPickerCostTextOriginalPosition;
    Ref<Utilities::MultiPrefabInstantiator> discountTagInstantiatorToUse;
    ListenerToken betChanged;
    bool interactionEnabled = false;

    TweenCollection idleRewardCyclingTween;
    // The wait before the first cycle. It is separate from the tween, so stopping the idle
    // animation means cancelling both.
    WaitHandle idleRewardCyclingSchedule;
    ActionQueue animation; // of a pull or a bet
};
