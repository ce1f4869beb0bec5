// A prize beside the track of the season pass: still ahead, waiting to be claimed, claimed, or locked until the premium
// pass is bought.
#pragma once
#include "core/Callback.h"
#include "rewards/records/ItemAmountWithData.h"
#include "ui/instantiators/PrefabInstantiator.h"

class JButton;
class Text;

namespace View {

class BattlePassProgressTrackReward : public Component {
public:
    // A prize with an action is a button.
    void Initialize(Model::ItemAmountWithData const& item, bool isPremium, Callback buttonAction);
    void Hide() { Show(false); }

    void ShowUnreached();
    void ShowReadyToClaim();
    void ShowClaimed();
    void ShowLockedNotification();

private:
    friend struct Describe<BattlePassProgressTrackReward>;
    void Show(bool on);
    void SetUpItemDisplay(Model::ItemAmountWithData const& item);
    void SetState(SceneObject* mark, bool glows, bool dimmed);

    Ref<JButton> rewardButton;
    Ref<SceneObject> contents;
    Ref<SceneObject> dullBackground;
    Ref<SceneObject> brightBackground;
    std::vector<Ref<SceneObject>> godray;
    Ref<SceneObject> disabledOverlay;
    Ref<SceneObject> notificationsContainer;
    Ref<SceneObject> attention;
    Ref<SceneObject> checkmark;
    Ref<SceneObject> lockIcon;
    Ref<Utilities::PrefabInstantiator> itemIconContainerNoQuantity;
    Ref<Utilities::PrefabInstantiator> itemIconContainerWithQuantity;
    Ref<Text> itemQuantityText;
};

}
