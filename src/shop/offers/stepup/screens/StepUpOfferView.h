// One step of a step-up offer: what it gives, and what it costs. Only the next one can be taken.
#pragma once
#include "rewards/records/RewardTrack.h"

class JButton;
class PurchasePrice;
template <class T> struct Describe;
namespace Model {
struct Purchase;
}
namespace Utilities {
class MultiPrefabInstantiator;
}
namespace View {
class SavingStickersController;
}

namespace View::StepUpOffer {

class StepUpOfferView : public Component {
public:
    using Rewards = std::vector<Model::ItemAmountWithData>;
    using Price = std::shared_ptr<Model::Purchase const>; // none: the step is free

    void ShowClaimedRewards(Rewards const& rewards);
    void ShowClaimable(Rewards const& rewards, Price const& price, Callback claim);
    void ShowLocked(Rewards const& rewards, Price const& price);
    // Between two steps.
    void ShowArrow(bool on) { arrow->SetActive(on); }

private:
    friend struct Describe<StepUpOfferView>;

    void Show(Rewards const& rewards, bool isNext);
    void ShowPrice(Rewards const& rewards, Price const& price);

    Ref<SceneObject> glowingBackground;
    Ref<SceneObject> regularBackground;
    Ref<Utilities::MultiPrefabInstantiator> rewardDisplays;
    Ref<PurchasePrice> price;
    Ref<SceneObject> lockIcon;
    Ref<JButton> claimButton;
    Ref<SceneObject> claimedSign;
    Ref<SceneObject> arrow;
    Ref<SavingStickersController> savingsStickersController;
};

}
