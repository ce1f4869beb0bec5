// One hat, frame or stamp in the wardrobe. A tap wears it, or buys it, or tells its name.
#pragma once
#include "engine/assets/AssetTable.h"
#include "engine/objects/Component.h"
#include "lobby/experts/records/EquippableItem.h"

class Image;
class JButton;
class Text;
class TintGroup;
class Tooltip;
namespace Utilities {
class PrefabInstantiator;
}

class CosmeticMenuItem : public Component {
public:
    // An item without a reference stands for wearing nothing.
    void Initialize(EquippableItemStore::Row item, std::string const& equippedReference);
    // Needs an earlier Initialize. Call it when the item's ownership may have changed; for a mere
    // change of what is worn, ToggleSelectedState is enough.
    void Refresh(std::string const& equippedReference);
    void ToggleSelectedState(std::string const& equippedReference);
    // Hides the banner and no more. Recording the item as seen is left to the caller.
    void DisableNewState() { newBanner->SetActive(false); }

    // False without an icon, and so also for the card that stands for nothing.
    bool IsItemReady() const;
    // Reads the stored row, so it must not be called before Initialize.
    std::string const& ItemReference() const { return cosmeticItem->Reference; }

private:
    friend struct Describe<CosmeticMenuItem>;

    void ShowAsOwned();
    void ShowAsUnowned();
    void OnClickForItem();
    void OnClickForUnownedItem();
    void OnClickForPurchasableItem();

    std::shared_ptr<SpriteDictionary const> currencyIcons;
    Ref<Utilities::PrefabInstantiator> itemInstantiator;
    Ref<Utilities::PrefabInstantiator> tooltipItemInstantiator;
    Ref<TintGroup> tintGroup;
    Ref<Image> costIcon;
    Ref<JButton> button;
    Ref<Text> nameText;
    Ref<Text> costText;
    Ref<Text> levelGateText;
    Ref<SceneObject> checkMark;
    Ref<SceneObject> lockedImage;
    Ref<SceneObject> levelGateButtonImage;
    Ref<SceneObject> purchaseButtonImage;
    Ref<SceneObject> emptyItem;
    // Its active state also tells a tap whether the item is still new.
    Ref<SceneObject> newBanner;

    // Kept as a shared row, since equipping and purchasing pass it on whole.
    EquippableItemStore::Row cosmeticItem;
};
