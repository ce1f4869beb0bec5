/*
 * Compares purchases by how much they give for their price, and expresses rewards in gems. The
 * yardsticks come from the regular single-item purchases that PurchasesForCurrency selects, or
 * from the entries of a shop segment. The savings functions pick such a base and leave the
 * arithmetic to SavingsAgainst. Gem values come from the row or setting for the item's type, or
 * for currencies from the rate of a comparable purchase. Where a base or row is missing, the
 * answer is no savings or 0, not an error.
 */
#include "shop/store/StoreItemHelper.h"

#include "core/collections/ListExtensions.h"
#include "data/settings/SettingsStore.h"
#include "events/giftboxes/records/GiftBox.h"
#include "lobby/experts/records/EquippableItem.h"
#include "lobby/experts/records/Expert.h"
#include "match/records/PowerUp.h"
#include "rewards/records/Item.h"
#include "shop/records/HighlightedPurchase.h"
#include "shop/records/ItemProducer.h"
#include "shop/records/StoreSegment.h"

namespace StoreItemHelper {
namespace {

// Only the first output counts in comparisons. Nothing given is 0, for which SavingsDiscount stays
// all zeros.
float FirstAmount(std::vector<Model::ItemAmountWithData> const& output) {
    return output.empty() ? 0 : static_cast<float>(output.front().Amount());
}

// Some are free, and none is a regular price to compare with.
bool IsDailyDeal(Model::Purchase const& purchase) {
    return HighlightedPurchaseStore::Find(
               [&](auto const& deal) { return deal.PurchaseModelReference == purchase.Reference; }) != nullptr;
}

float PriceOf(Model::Purchase const& purchase) { return static_cast<float>(purchase.GetInputQuantity()); }

// Decides what "closest" and "smallest" mean below: the price, or the amount received with the
// player's bonuses.
float ValueOf(Model::Purchase const& purchase, bool compareInput) {
    return compareInput ? PriceOf(purchase) : FirstAmount(purchase.GetFinalOutput());
}

// A first-purchase bonus comes only once and is no yardstick: it would make every other purchase look worse than it is.
float RegularAmount(Model::Purchase const& purchase) {
    return FirstAmount(purchase.GetFinalOutputWithoutFirstTimeBonus());
}

// If the base gives 100 for 10 and this one 150 for 12, that is 12.5 against 10 per unit of price:
// ratio 1.25, so 25 percent more.
SavingsDiscount SavingsAgainst(PurchaseStore::Row const& base, float amount, float price) {
    return base ? SavingsDiscount(RegularAmount(*base), PriceOf(*base), amount, price) : SavingsDiscount();
}

// Borrows the rate of the closest purchase: if that gives 200 for a price of 4, one gem is worth
// 50, and a reward of 250 counts as 5.
float CurrencyInGems(Model::ItemAmount const& reward) {
    auto const amount = static_cast<float>(reward.Amount);
    auto const closest = ClosestPurchase(reward.ItemReference, amount, false);
    // A free purchase or one that gives nothing has no rate, and would lead to a division by zero.
    if (!closest || PriceOf(*closest) <= 0 || ValueOf(*closest, false) <= 0) return 0;
    return amount / (ValueOf(*closest, false) / PriceOf(*closest));
}

// A random card names only a rarity, so an expert whose card has that rarity supplies the value.
ExpertStore::Row ExpertOfRarity(Model::Item::Rarities rarity) {
    return ExpertStore::Find([&](Model::Expert const& expert) {
        auto const card = ItemStore::Get(expert.Reference);
        return card && card->Rarity == rarity;
    });
}

int GemsForOne(Model::Item const& item) {
    using enum Model::Item::Types;
    // Reads one int field through a member pointer, with 0 for a missing row.
    auto const read = [](auto const& row, auto member) { return row ? (*row).*member : 0; };
    switch (item.Type) {
    case PowerUp: return read(PowerUpStore::Get(item.Reference), &Model::PowerUp::BaseCost);
    case Expert: return read(ExpertStore::Get(item.Reference), &Model::Expert::GemValue);
    case GiftBox: return read(GiftBoxStore::Get(item.Reference), &Model::GiftBox::HardCurrencyCost);
    case RandomCard: return read(ExpertOfRarity(item.Rarity), &Model::Expert::GemValue);
    case Cosmetic: return read(EquippableItemStore::Get(item.Reference), &Model::EquippableItem::GemValue);
    case Dice: return SettingsStore::GetInt(Model::Settings::DICE_GEM_VALUE);
    default: return 0;
    }
}

}

std::vector<PurchaseStore::Row> PurchasesForCurrency(std::string_view itemReference) {
    return PurchaseStore::All([&](Model::Purchase const& purchase) {
        // The size is tested before Output[0] is read, which keeps out empty outputs as well as
        // bundles.
        return !purchase.IsLTO && purchase.Output.size() == 1 && purchase.Output[0].ItemReference == itemReference &&
               !IsDailyDeal(purchase);
    });
}

// Goes by the stated amount, before any scaling or bonus, so the choice of base does not depend on
// the player's bonuses.
PurchaseStore::Row GetBasePurchase(std::string_view outputItemReference) {
    return ListExtensions::MinItem(PurchasesForCurrency(outputItemReference),
                                   [](auto const& purchase) { return purchase->Output[0].Amount(); });
}

// Takes the largest that does not exceed the amount, else the smallest there is. With 100, 500 and
// 1000 on sale, 700 finds 500 and 50 finds 100.
PurchaseStore::Row ClosestPurchase(std::string_view itemReference, float amount, bool compareInput) {
    auto const value = [&](PurchaseStore::Row const& purchase) { return ValueOf(*purchase, compareInput); };
    auto const notAbove = ListExtensions::Filter(PurchasesForCurrency(itemReference),
                                                 [&](auto const& purchase) { return value(purchase) <= amount; });
    return notAbove.empty() ? SmallestPurchase(itemReference, compareInput) : ListExtensions::MaxItem(notAbove, value);
}

PurchaseStore::Row SmallestPurchase(std::string_view itemReference, bool compareInput) {
    return ListExtensions::MinItem(PurchasesForCurrency(itemReference),
                                   [&](auto const& purchase) { return ValueOf(*purchase, compareInput); });
}

PurchaseStore::Row CheapestPurchase(SegmentPurchases const& entries) {
    auto const purchases = ListExtensions::Map(entries, [](auto const& entry) { return entry.Purchase(); });
    // Entries whose purchase is unknown must go first, since the comparison dereferences each one.
    return ListExtensions::MinItem(ListExtensions::WithoutNullElements(purchases),
                                   [](auto const& purchase) { return purchase->GetInputQuantity(); });
}

// The base can be the purchase itself; the ratio is then 1 and both percentages are 0.
SavingsDiscount CalculateSavingsForPurchase(Model::Purchase const& purchase) {
    if (purchase.Output.empty()) return {};
    auto const base = GetBasePurchase(purchase.Output[0].ItemReference);
    return SavingsAgainst(base, RegularAmount(purchase), PriceOf(purchase));
}

SavingsDiscount CalculateSavingsForSegmentPurchases(Model::Purchase const& purchase, SegmentPurchases const& entries) {
    return SavingsAgainst(CheapestPurchase(entries), RegularAmount(purchase), PriceOf(purchase));
}

// The setting chooses the yardstick: the smallest regular purchase of the same item, or the
// cheapest entry of the segment.
SavingsDiscount CalculateSavingsAsSet(Model::Purchase const& purchase, SegmentPurchases const& entries) {
    return SettingsStore::GetBool(Model::Settings::PERCENTAGES_BY_LOWEST_BASE)
               ? CalculateSavingsForPurchase(purchase)
               : CalculateSavingsForSegmentPurchases(purchase, entries);
}

// Weighs all that the producer gives over its lifetime against the price paid once. Without
// entries, the base is looked up by the producer's item, not by the purchase's own output.
SavingsDiscount CalculateSavingsForItemProducers(Model::Purchase const& purchase, Model::ItemProducer const& producer,
                                                 SegmentPurchases const* entries) {
    if (producer.Output.empty()) return {};
    auto const base = entries ? CheapestPurchase(*entries) : GetBasePurchase(producer.Output[0].ItemReference);
    return SavingsAgainst(base, FirstAmount(producer.TotalOutput()), PriceOf(purchase));
}

float GetEquivalentHardCurrencyValue(Model::ItemAmount const& reward) {
    // Answered before the look-up by type: gems are the unit here and need no exchange rate.
    if (reward.ItemReference == ItemStore::HARD_CURRENCY) return static_cast<float>(reward.Amount);
    auto const item = ItemStore::Get(reward.ItemReference);
    if (!item) return 0;
    if (item->Type == Model::Item::Types::Currency) return CurrencyInGems(reward);
    // Widened before multiplying, so that a large amount of a valuable item does not overflow an
    // int.
    return static_cast<float>(std::int64_t{GemsForOne(*item)} * reward.Amount);
}

}
