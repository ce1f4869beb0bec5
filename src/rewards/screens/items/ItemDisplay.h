// The icon of an item, as large as its object.
#pragma once
#include "rewards/screens/items/ItemIconHelper.h"

namespace View {
struct ItemDisplayProperties {
    std::string StageReference; // whose topper a box wears
    std::string Type;           // the variant of the icon
    bool ReplaceByAlt = true;
};

class ItemDisplay : public Component {
public:
    using Properties = ItemDisplayProperties;

    void Initialize(Model::ItemAmountWithData const& reward, Properties const& properties = {});
    void Initialize(Model::ItemAmount const& amount, Properties const& properties = {});
    // Without a reward it hides.
    template <class Reward> void Initialize(std::optional<Reward> const& reward, Properties const& properties = {}) {
        reward ? Initialize(*reward, properties) : ChangeVisibility(false);
    }
    void ChangeVisibility(bool visible);

    // After any replacement.
    Model::ItemAmountWithData const& DisplayedItem() const { return displayedItem; }
    SceneObject* InstantiatedIcon() const { return instantiatedIcon.Get(); }
    RectTransform& ItemLayoutRect() const { return itemInstantiator->Transform(); }

private:
    friend struct Describe<ItemDisplay>;

    void Show(ItemIconDescriptor const& icon, std::string const& stageReference);

    Ref<Utilities::PrefabInstantiator> itemInstantiator;
    Model::ItemAmountWithData displayedItem;
    Ref<SceneObject> instantiatedIcon;
};
}
