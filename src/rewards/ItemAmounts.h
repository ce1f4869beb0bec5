// Amounts of several items in the order in which they came: the first entry of a cost is the price that is shown.
#pragma once
#include "core/collections/OrderedMap.h"
#include "rewards/records/Item.h"
#include "rewards/records/ItemAmount.h"

namespace Model {

class ItemAmounts : public OrderedMap<std::string, int> {
public:
    ItemAmounts() = default;
    ItemAmounts(ItemAmount const& amount) { Add(amount); }
    ItemAmounts(std::vector<ItemAmount> const& amounts);

    // Sums never wrap; they stop at the ends of the range.
    void Add(ItemAmount const& amount);
    void AddItemAmounts(ItemAmounts const& others);

    // 0 for an item that isn't there.
    int Amount(std::string_view itemReference) const;
    std::vector<std::string> ByType(Item::Types type) const;
    std::vector<ItemAmount> AsItemAmountsList() const;
};

}
