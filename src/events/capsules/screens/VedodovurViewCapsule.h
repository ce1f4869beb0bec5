// One capsule of the machine's window: what it holds, and whether the player has it already.
#pragma once
#include "core/Callback.h"
#include "events/capsules/VedodovurMachineViewModel.h"

template <class T> struct Describe;
class Animator;
class JButton;
class Text;
class TintGroup;
class Tooltip;
namespace Utilities {
class PrefabInstantiator;
}

// Its animation's end tells when a capsule has become the player's.
class VedodovurViewCapsuleAnimator : public Component {
public:
    void BecomeClaimed(Callback onComplete);
    // Called by the animation.
    void OnBecomeClaimedComplete() { SafeInvoke(Callback(onBecomeClaimedComplete)); }

private:
    friend struct Describe<VedodovurViewCapsuleAnimator>;
    Ref<Animator> animator;
    Callback onBecomeClaimedComplete;
};

class VedodovurViewCapsule : public Component {
public:
    std::string CapsuleReference;

    void Initialize(VedodovurCapsuleViewData const& viewData);
    // On the way to another bet, t goes from 0 to 1: the amount follows, and a new item comes at the end.
    void UpdateItem(Model::ItemAmountWithData const& upToDateItem, float t);
    void AnimateBecomingClaimed(Callback onComplete);

    void SetClaimedStateAndBackground(bool claimed);

private:
    friend struct Describe<VedodovurViewCapsule>;
    void SetUpTap(Model::ItemAmountWithData const& item);
    void SetUpItemDisplay(Model::ItemAmountWithData const& item, bool reinitializeItemIcon,
                          bool finalizeCurrentlyDisplayedReward);
    void SetBackground(bool claimed);

    Ref<Utilities::PrefabInstantiator> tooltipContainer;
    Ref<JButton> button;
    Ref<SceneObject> checkmark;
    Ref<VedodovurViewCapsuleAnimator> animator;
    Ref<SceneObject> disabledBackground;
    Ref<SceneObject> disabledRareBackground;
    Ref<SceneObject> defaultBackground;
    Ref<SceneObject> rareBackground;
    Ref<SceneObject> itemIconContainerNoQuantity;
    Ref<SceneObject> itemIconContainerWithQuantity;
    Ref<Utilities::PrefabInstantiator> itemIconInstantiator;
    Ref<TintGroup> itemDisplayTintGroup;
    Ref<Text> itemQuantityText;

    bool rare = false;
    Model::ItemAmountWithData currentlyDisplayedReward;
};
