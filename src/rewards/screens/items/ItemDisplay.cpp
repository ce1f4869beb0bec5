/*
 * Puts the icon of one item into a slot and remembers which item that was, so that owners can ask
 * for it afterwards. Each initialization settles the item first, then makes everything visible and
 * has the icon helper fill the slot.
 */
#include "rewards/screens/items/ItemDisplay.h"

#include "engine/assets/Registered.h"

template <> struct Describe<View::ItemDisplay> {
    static constexpr std::string_view name = "ItemDisplay";
    static constexpr FieldList fields{Member<&View::ItemDisplay::itemInstantiator>};
};
template struct Registered<View::ItemDisplay>;

namespace View {
void ItemDisplay::Initialize(Model::ItemAmountWithData const& reward, Properties const& properties) {
    displayedItem = properties.ReplaceByAlt ? reward.ReplaceWithAltIfCannotEarnMore() : reward;
    // The flag goes along although the replacement is done, since the descriptor also picks the
    // single gem picture by it.
    Show({displayedItem, properties.ReplaceByAlt, properties.Type}, properties.StageReference);
}

void ItemDisplay::Initialize(Model::ItemAmount const& amount, Properties const& properties) {
    displayedItem = Model::ItemAmountWithData(amount);
    Show({amount, properties.Type}, properties.StageReference);
}

void ItemDisplay::Show(ItemIconDescriptor const& icon, std::string const& stageReference) {
    ChangeVisibility(true);
    instantiatedIcon = ItemIconHelper::Instance().SetIcon(*itemInstantiator, icon, stageReference);
}

void ItemDisplay::ChangeVisibility(bool visible) {
    Owner().SetActive(visible);
    itemInstantiator->Owner().SetActive(visible);
}
}
