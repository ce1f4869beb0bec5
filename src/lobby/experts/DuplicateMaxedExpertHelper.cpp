/*
 * Swaps expert cards for a random lifeline of the same rarity, in the same amount. The overloads
 * for data and gift boxes both rest on the plain one. Whether the expert is maxed is not checked
 * here, so the caller must know.
 */
#include "lobby/experts/DuplicateMaxedExpertHelper.h"

#include "lobby/experts/records/Expert.h"

namespace DuplicateMaxedExpertHelper {

// Anything that isn't an expert, or has no lifeline of its rarity, comes back unchanged.
Model::ItemAmount GetReplacementItem(Model::ItemAmount const& cards, Random& random) {
    auto const expert = ExpertStore::Get(cards.ItemReference);
    if (!expert || ItemStore::TypeOf(cards.ItemReference) != Model::Item::Types::Expert) return cards;
    auto const lifeline = GetRandomLifelineOfRarity(expert->Rarity(), random);
    return lifeline ? Model::ItemAmount{lifeline->Reference, cards.Amount} : cards;
}

Model::ItemAmountWithData GetReplacementItemAmountWithData(Model::ItemAmountWithData const& cards, Random& random) {
    return Model::ItemAmountWithData(GetReplacementItem(cards.ItemAmount(), random));
}

Model::GiftBoxItem GetReplacementGiftBoxItem(Model::GiftBoxItem const& boxItem, Random& random) {
    auto const replacement = GetReplacementItem({boxItem.Reward, boxItem.Min}, random);
    auto replaced = boxItem;
    replaced.Reward = replacement.ItemReference;
    // The amount becomes fixed at the old minimum: a range of 3 to 8 gives 3.
    replaced.Min = replaced.Max = replacement.Amount;
    replaced.AmountMultiplierReference.clear();
    replaced.AlternateRewardReference.clear();
    return replaced;
}

// Null if no listed lifeline has the rarity.
ItemStore::Row GetRandomLifelineOfRarity(Model::Item::Rarities rarity, Random& random) {
    std::vector<ItemStore::Row> lifelines;
    for (auto const* reference : VALID_REPLACEMENT_LIFELINES)
        if (auto item = ItemStore::Get(reference); item && item->Rarity == rarity) lifelines.push_back(std::move(item));
    if (lifelines.empty()) return nullptr;
    return lifelines[static_cast<std::size_t>(random.Next(static_cast<int>(lifelines.size())))];
}

}
