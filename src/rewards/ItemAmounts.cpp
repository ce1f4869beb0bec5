/*
 * Sums amounts by item reference. Both constructors and AddItemAmounts go through Add, so a
 * reference that comes twice ends up as one entry, at its first place.
 */
#include "rewards/ItemAmounts.h"

#include "core/numbers/Numbers.h"

namespace Model {

ItemAmounts::ItemAmounts(std::vector<ItemAmount> const& amounts) {
    for (auto const& amount : amounts) Add(amount);
}

void ItemAmounts::Add(ItemAmount const& amount) {
    int& sum = (*this)[amount.ItemReference];
    // Added in 64 bits and cut back afterwards: 2147483647 plus 5 stays 2147483647.
    sum = Clamped<int>(std::int64_t{sum} + amount.Amount);
}

void ItemAmounts::AddItemAmounts(ItemAmounts const& others) {
    // Walks over a list made beforehand, so amounts can even be added to themselves.
    for (auto const& amount : others.AsItemAmountsList()) Add(amount);
}

int ItemAmounts::Amount(std::string_view itemReference) const {
    int const* amount = get_if(itemReference);
    return amount ? *amount : 0;
}

std::vector<std::string> ItemAmounts::ByType(Item::Types type) const {
    std::vector<std::string> references;
    for (auto const& [reference, amount] : *this)
        if (ItemStore::TypeOf(reference) == type) references.push_back(reference);
    return references;
}

std::vector<ItemAmount> ItemAmounts::AsItemAmountsList() const {
    std::vector<ItemAmount> amounts;
    for (auto const& [reference, amount] : *this) amounts.push_back({reference, amount});
    return amounts;
}

}
