// Says what the player lacks and what for, and offers the ways to more: the shop, an ad, the next free box.
#pragma once
#include "shop/store/OutOfCurrencyModalData.h"
#include "ui/dialogs/GenericModal.h"

class RewardedAdButtonController;
namespace Utilities {
class PrefabInstantiator;
}
namespace View {
class SimpleClock;
}

class OutOfCurrencyModal : public GenericModal {
public:
    using Data = OutOfCurrencyModalData;
    using Context = OutOfCurrencyContext;

    void Initialize(Data const& data);

protected:
    void BeforeShow() override;

private:
    friend struct Describe<OutOfCurrencyModal>;

    void InitializeClock(bool forCoins);
    void InitializeRewardedAd(Data const& data);
    void OnRewardedAdWatched(Callback onComplete);

    Ref<Text> title;
    Ref<Text> description;
    Ref<Utilities::PrefabInstantiator> iconSlot;
    Ref<SceneObject> timerContainer;
    Ref<Text> replenishText;
    Ref<View::SimpleClock> replenishClock;
    Ref<RewardedAdButtonController> rewardedAdButton;
    Ref<Text> rewardedAdLabel;
    Ref<JButton> storeButton;
    Ref<JButton> dismissButton;
};
