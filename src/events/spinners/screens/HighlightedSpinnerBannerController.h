// The prize wheels on the home panel: a free spin that waits, or what the next one costs and when one is free again.
#pragma once
#include "engine/objects/Component.h"
#include "events/spinners/PlayerHighlightedSpinner.h"

class JButton;
class PurchasePrice;

namespace View {

class SimpleClock;

// Free wheels first, the one that is ready soonest leading; then the paid ones, the cheapest first.
namespace HighlightedSpinnerOrder {
std::vector<Model::PlayerHighlightedSpinner> FreeSpinnersSortedByTimeTilReady();
std::vector<Model::PlayerHighlightedSpinner> PaidOnlySpinnersSortedByCostQuantity();
std::vector<Model::PlayerHighlightedSpinner> SpinnerOrderInCarousel();
}

class HighlightedSpinnerBannerController : public Component {
public:
    void Initialize(Callback freeSpinAction, Callback purchaseAction);
    void UpdateView();
    bool IsAdvertisingFreeSpin() const { return isAdvertisingFreeSpin; }

    void OnEnable() override;

private:
    friend struct Describe<HighlightedSpinnerBannerController>;
    void ShowFreeSpin();
    void ShowPurchase(std::shared_ptr<Model::Purchase const> const& purchase);

    std::vector<Ref<SceneObject>> freeSpinContainers;
    Ref<JButton> freeSpinButton;
    std::vector<Ref<SceneObject>> purchaseContainers;
    Ref<JButton> purchaseButton;
    Ref<PurchasePrice> price;
    Ref<SceneObject> countdownContainer;
    Ref<SimpleClock> freeSpinCountdown;
    bool isAdvertisingFreeSpin = false;
    bool initialized = false;
};

}
