/*
 * Turns the contents of a purchase into visible items, each with its icon, amount and coloured
 * glow. ShowAll clears the place, drops what has no light colour and makes one LTOItem for each
 * remaining entry; Initialize fills it. The entry is kept as displayedOutput, from which the
 * reward animation later takes the amount.
 */
#include "shop/offers/screens/LTOItem.h"

#include "rewards/screens/items/ItemIconHelper.h"
#include "shop/records/Purchase.h"
#include "ui/ScreenKit.h"
#include "ui/format/TextFormatter.h"
#include "ui/instantiators/MultiPrefabInstantiator.h"

template <> struct Describe<LTOItem> {
    static constexpr std::string_view name = "LTOItem";
    static constexpr FieldList fields{
        Member<&LTOItem::itemInstantiator>,
        Member<&LTOItem::amountText>,
        Member<&LTOItem::movingGlowEffect>,
        Member<&LTOItem::glowEffectColorsPerItem>,
    };
};
template struct Registered<LTOItem>;

// The key of its colour; empty for what no offer shows.
static std::string LightOf(std::string const& item) {
    using enum Model::Item::Types;
    // Currencies and power-ups are their own keys, so two of them can glow differently, while the
    // other kinds share one key for the whole type.
    switch (ItemStore::TypeOf(item)) {
    case Currency:
    case PowerUp: return item;
    case Expert: return "expert";
    case GiftBox: return "giftbox";
    case Cosmetic: return "cosmetic";
    case Dice: return "dice";
    default: return "";
    }
}

std::vector<Ref<LTOItem>> LTOItem::ShowAll(Utilities::MultiPrefabInstantiator& place, Model::Purchase const& purchase) {
    place.DestroyAllObjects();
    std::vector<Ref<LTOItem>> items;
    for (auto const& entry : purchase.GetFinalOutput()) {
        // The missing key serves as the filter, so a type newly added to LightOf also starts to
        // show in offers.
        if (LightOf(entry.ItemReference).empty()) continue;
        items.emplace_back(*place.InstantiateOneOfMany<LTOItem>());
        items.back()->Initialize(entry);
    }
    return items;
}

static bool IsMoney(std::string const& item) { return ItemStore::TypeOf(item) == Model::Item::Types::Currency; }

std::string LTOItem::AmountText(Model::ItemAmountWithData const& entry) {
    return (IsMoney(entry.ItemReference) ? "" : "×") + TextFormatter::Cash(entry.Amount());
}

void LTOItem::Initialize(Model::ItemAmountWithData const& entry) {
    displayedOutput = entry;
    amountText->SetText(AmountText(entry));
    ItemIconHelper::Instance().SetIcon(
        *itemInstantiator,
        {entry, false, IsMoney(entry.ItemReference) ? ItemIconHelper::HEAP : ItemIconHelper::MULTIPLE});
    // ShowAll lets through only entries with a key, so this lookup relies on its filter.
    movingGlowEffect->SetTint(glowEffectColorsPerItem->Get(LightOf(entry.ItemReference)));
}
