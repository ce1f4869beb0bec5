// What the dialog before a purchase shows. Rows that have nothing to say give their room to the picture.
#pragma once
#include "engine/assets/AssetTable.h"
#include "engine/objects/Component.h"

// The header uses these types at most as targets of a Ref or in reference parameters, so declaring
// their names is enough. Code that calls into one of them has to include its header.
class Image;
class ItemAmountDisplay;
class LabelBadge;
struct PurchaseConfirmationModalData;
class StoreBadges;
class Text;
class UserAvatarDisplay;
namespace Model {
struct Item;
}
namespace Utilities {
class MultiPrefabInstantiator;
class PrefabInstantiator;
}
namespace View {
class ExpertProgressBar;
class SavingStickersController;
}

class PurchaseConfirmationView : public Component {
public:
    using Data = PurchaseConfirmationModalData;

    // The view has no field for the data. Each private step below takes it as a parameter, and a
    // new step has to do the same.
    void Show(Data const& data);
    // Where coins and gems fly from; none for other goods.
    Ref<SceneObject> OutputItemIconRt() const { return outputItemIconRt; }

private:
    // A description that lists private fields by member pointer needs this friendship.
    friend struct Describe<PurchaseConfirmationView>;

    // A step that takes the item by reference cannot be told that there is none, so the item has
    // to be found before the call. The steps that take the data alone do not depend on it.
    void ShowPicture(Data const& data, Model::Item const& item);
    void ShowQuantity(Data const& data, Model::Item const& item);
    void ShowExtras(Data const& data);
    void ShowSpecialShopBonus(Data const& data);
    void ShowPrice(Data const& data);
    void ShowPraise(Data const& data, Model::Item const& item);

    Ref<Text> title;
    Ref<SceneObject> storeTopper;
    Ref<Image> starburst;
    // The pointer is to const, so the view can look colors up but cannot change a table that
    // others may hold as well.
    std::shared_ptr<ColorDictionary const> starburstColors;
    Ref<Utilities::PrefabInstantiator> outputIcon;
    Ref<Image> customOutputIcon;
    Ref<Utilities::PrefabInstantiator> avatarSlot;
    Ref<SceneObject> quantityContainer;
    Ref<Utilities::PrefabInstantiator> currencyIcon;
    Ref<Text> quantityText;
    Ref<SceneObject> producerPanel;
    Ref<ItemAmountDisplay> dailyAmount;
    Ref<View::ExpertProgressBar> expertProgressBar;
    Ref<Utilities::MultiPrefabInstantiator> extraOutputs;
    Ref<SceneObject> vipContainer;
    Ref<SceneObject> diceContainer;
    Ref<Text> diceText;
    Ref<SceneObject> specialShopContainer;
    Ref<Image> specialShopIcon;
    Ref<Text> specialShopText;
    Ref<Text> vipAmount;
    Ref<Text> remainingText;
    Ref<LabelBadge> rarityLabel;
    std::shared_ptr<ColorDictionary const> rarityColors;
    Ref<StoreBadges> badges;
    Ref<View::SavingStickersController> stickers;
    Ref<Utilities::PrefabInstantiator> inputIcon;
    Ref<Text> inputText;
    // OutputItemIconRt hands out a copy of this Ref, so a caller cannot make the view refer to
    // another object.
    Ref<SceneObject> outputItemIconRt;
};
