// One thing on the shelves of an event's shop: what it is, how many are left, and its price, which is the button.
#pragma once
#include "core/Callback.h"
#include "engine/objects/Component.h"

class Image;
class JButton;
struct ShopItem;
class Text;
class TintGroup;
namespace Utilities {
class PrefabInstantiator;
}

namespace View {

class ShopEventItem : public Component {
public:
    // Again after each purchase.
    void Initialize(ShopItem const& item);

private:
    friend struct Describe<ShopEventItem>;

    void ShowReward(ShopItem const& item);

    Ref<Utilities::PrefabInstantiator> outputItemIconInstantiator;
    Ref<JButton> actionButton;
    Ref<Image> inputCollectionPointIcon;
    Ref<Text> quantityOfOutputText;
    Ref<Text> quantityOfInputText;
    Ref<Text> stockOfOutputText;
    Ref<SceneObject> stockOfOutputContainer;
    Ref<Text> levelLockText;
    std::vector<Ref<TintGroup>> soldOutTintGreyItems;
    std::vector<Ref<SceneObject>> soldOutDecorations;
    std::vector<Ref<SceneObject>> levelLockedDecorations;
    std::vector<Ref<SceneObject>> quantityAndCostItems;
    Ref<SceneObject> spotlight;

    std::string shownReward;
};

}
