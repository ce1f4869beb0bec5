// One tile of the shop: a purchase with its picture, amount and price, and whatever speaks for it. A tap asks the
// player to confirm.
#pragma once
#include "core/flow/EventListeningBehaviour.h"
#include "engine/assets/AssetTable.h"
#include "shop/records/Purchase.h"
#include "shop/store/SavingsDiscount.h"

class Image;
class JButton;
class LabelBadge;
struct MiniStoreData;
class PurchasePrice;
class StoreBadges;
class Text;
namespace View {
class SavingStickersController;
}

// Initialize must come first: the savings and ad banner setters redraw the tile from purchase, and
// nothing here checks that it has been set. The two setters for the logging context and the
// message only store their value, since nothing on the tile shows it; the next tap picks it up.
class StoreMenuItem : public EventListeningBehaviour {
public:
    void Initialize(PurchaseStore::Row purchase, int itemIdx, SavingsDiscount savings, StoreBadgeType badgeType,
                    bool isInMiniStore, bool showAdFree);
    // The dearer, the larger.
    void ScaleOutputIcon(float scaleFactor);
    void UpdateSavings(SavingsDiscount savings);
    // Dereferences the stored row, so it may be called only after Initialize.
    Model::Purchase const& Purchase() const { return *purchase; }
    void DisableAdsBanner();

    void UpdateLoggingContext(std::shared_ptr<MiniStoreData const> context) { miniStoreLoggingContext = context; }
    // Handed on with the purchase action at the tap; an empty value means that no message was
    // given.
    void UpdateOutOfCurrencyMiniStoreOptionalMessage(std::optional<std::string> message) {
        outOfCurrencyMiniStoreOptionalMessage = std::move(message);
    }

private:
    friend struct Describe<StoreMenuItem>;

    Model::ItemAmountWithData MainOutput() const;
    void ShowLooks();
    void Refresh();
    void ShowSpecialShopEvent();
    void ShowAmount(bool firstTime);
    void ShowStickers(bool firstTime);
    void ShowBadges(bool firstTime);
    void AskToConfirm() const;

    // Keyed by the purchase's Reference, unlike backgrounds and flashLightColorsDictionary, which
    // are keyed by the main output item.
    std::shared_ptr<SpriteDictionary const> storeIcons;
    std::shared_ptr<SpriteDictionary const> currencyIcons;
    std::shared_ptr<SpriteDictionary const> backgrounds;
    std::shared_ptr<ColorDictionary const> flashLightColorsDictionary;
    Ref<Image> background;
    Ref<Image> flashLight;
    Ref<Image> outputIcon;
    Ref<Text> outputAmountText;
    Ref<SceneObject> outputTextStrikethrough;
    Ref<Image> costIcon;
    Ref<PurchasePrice> costText;
    Ref<SceneObject> adFreeIcon;
    Ref<SceneObject> diceMarker;
    Ref<Text> diceQuantity;
    Ref<JButton> specialShopEventIconButton;
    Ref<SceneObject> specialShopEventBorder;
    Ref<View::SavingStickersController> savingsSticker;
    Ref<LabelBadge> firstTimeBonusRibbon;
    Ref<LabelBadge> firstTimeBonusNewAmountSticker;
    Ref<StoreBadges> storeBadges;
    Ref<SceneObject> badgeParticleFx;
    Ref<SceneObject> vipBadge;
    Ref<SceneObject> stampCardIcon;
    Ref<JButton> buyButton;

    PurchaseStore::Row purchase;
    // Place among the tiles, counted from 0; tile 0 shows no savings sticker.
    int itemIdx = 0;
    SavingsDiscount savings;
    // Kept even while a first time bonus hides it on the tile, and passed to the confirmation
    // dialog either way.
    StoreBadgeType badgeType = StoreBadgeType::None;
    bool isInMiniStore = false;
    bool showAdFree = false;
    // Null makes a tap report "store" as its place, a set context "mini_store".
    std::shared_ptr<MiniStoreData const> miniStoreLoggingContext;
    std::optional<std::string> outOfCurrencyMiniStoreOptionalMessage;
};
