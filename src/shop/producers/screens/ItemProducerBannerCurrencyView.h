// The banner of a producer: its price while it is for sale, and its clocks once it is the player's.
#pragma once
#include "core/Callback.h"
#include "core/time/TimeSpan.h"
#include "engine/assets/AssetTable.h"
#include "engine/objects/Component.h"

class Image;
class ItemAmountDisplay;
struct ItemProducerListing;
class JButton;
class PurchasePrice;
class StoreBadges;
class Text;
namespace View {
class SavingStickersController;
class SimpleClock;
}

class ItemProducerBannerCurrencyView : public Component {
public:
    // The producer needs at least one output. To be called before the banner is shown in any
    // state, as the states don't fill in texts or pictures.
    void Initialize(ItemProducerListing const& listing, std::shared_ptr<Sprite const> picture);
    void SetButtonAction(Callback action);
    // A reference into the banner, valid no longer than the banner itself.
    SceneObject& CurrencyLayoutRect() const;

    void ShowPurchasableState();
    void ShowOwnershipState(bool readyToProduce);
    // The controller has already taken the wait off untilExpiry: 50 hours left with a wait of 20
    // arrive as 30 and 20.
    void ShowTimes(TimeSpan untilExpiry, TimeSpan untilReady);

    // Expects ShowOwnershipState(true) before it, which switches the collect button on.
    void PlayActiveStateChangeAnimation();
    // Expects ShowOwnershipState(false) before it, for the cooldown panel.
    void PlayCooldownStateChangeAnimation();

private:
    // The description in the source takes pointers to the private fields below.
    friend struct Describe<ItemProducerBannerCurrencyView>;

    Ref<JButton> bannerButton;
    Ref<Image> background;
    // Looked up by the item reference of the daily output.
    std::shared_ptr<SpriteDictionary const> backgrounds;
    Ref<SceneObject> backgroundOverlay;
    Ref<SceneObject> particleSystems;
    Ref<Image> outputIcon;
    Ref<Text> itemProducerName;
    Ref<ItemAmountDisplay> dailyAmount;

    Ref<SceneObject> purchasePanel;
    Ref<StoreBadges> storeBadges;
    Ref<View::SavingStickersController> savingsStickers;
    Ref<PurchasePrice> purchasePrice;
    // Active only for a price in hard currency.
    Ref<SceneObject> inputIcon;
    Ref<ItemAmountDisplay> totalAmount;
    Ref<Text> dailyMessage;

    Ref<SceneObject> activePanel;
    Ref<View::SimpleClock> activeTimer;
    Ref<SceneObject> collectButton;
    Ref<SceneObject> cooldownPanel;
    Ref<View::SimpleClock> cooldownTimer;
    Ref<Text> cooldownTimerText;
    Ref<Image> screenFlash;
};
