// A stamp card: its row of stamps, the gems that its purchases have saved up, and the time that is left.
#pragma once
#include "shop/stamps/PlayerStampCard.h"
#include "shop/stamps/screens/StampCardStampSlot.h"

class JButton;
class Text;
namespace Utilities {
class MultiPrefabInstantiator;
}

namespace View {

class SimpleClock;

class StampCardView : public Component {
public:
    // With the stamps that the player has seen.
    void InstantiateStampSlots(Model::PlayerStampCard const& card);
    // None past the last.
    StampCardStampSlot* Slot(std::size_t index) const;

    // Each is hidden without its value.
    void SetHelpButton(Callback action);
    void SetRewards(std::optional<int> gems);
    void SetTimer(std::optional<DateTime> end, Callback onExpiry = {});
    // Counts the saved gems up, and rests a moment on the result.
    void AnimateRewardValue(int from, int to, Callback onComplete);

    void Update() override;

private:
    friend struct Describe<StampCardView>;

    Ref<JButton> helpButton;
    Ref<SimpleClock> expiryTimer;
    Ref<Utilities::MultiPrefabInstantiator> stampCardSlotInstantiator;
    Ref<SceneObject> rewardsContainer;
    Ref<Text> rewardValue;
    std::vector<Ref<StampCardStampSlot>> stampSlots;
    std::optional<DateTime> endDate;
    Callback onExpiry;
};

}
