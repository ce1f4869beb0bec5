/*
 * Draws a purchase's price from three remembered values: the purchase, its savings and the text
 * key. Refresh redraws from them when they are set, when the component is enabled and when the
 * store service reports that it is ready. The icon and the struck-through price are optional
 * parts, and their steps are skipped where a prefab lacks them.
 */
#include "shop/store/screens/PurchasePrice.h"

#include "core/flow/keys/ShopKeys.h"
#include "core/numbers/Numbers.h"
#include "rewards/screens/items/ItemIconHelper.h"
#include "shop/purchases/QzoIapService.h"
#include "ui/ScreenKit.h"
#include "ui/format/TextFormatter.h"

template <> struct Describe<PurchasePrice> {
    static constexpr std::string_view name = "PurchasePrice";
    static constexpr FieldList fields{
        Member<&PurchasePrice::costText>,
        Member<&PurchasePrice::strikethroughText, Optional>,
        Member<&PurchasePrice::currencyIcon, Optional>,
    };
};
template struct Registered<PurchasePrice>;

void PurchasePrice::ShowCost(PurchaseStore::Row shown, std::string key) {
    ShowCostWithStrikethrough(std::move(shown), {}, std::move(key));
}

void PurchasePrice::ShowCostWithStrikethrough(PurchaseStore::Row shown, SavingsDiscount discount, std::string key) {
    purchase = std::move(shown);
    savings = discount;
    formatKey = std::move(key);
    Listen(EventKeys::OnIAPServiceInitialized, [this] { Refresh(); });
    Refresh();
}

void PurchasePrice::ShowFreeCost() {
    ShowCost(nullptr);
    // Without a purchase Refresh returns early, so this text survives later redraws. For the same
    // reason the struck-through price has to be hidden by hand: a price of 0 gives a former price
    // of -1, which is not above 0.
    costText->SetText(TranslationStore::GetText("free"));
    ShowStrikethrough(0);
}

void PurchasePrice::Refresh() {
    ShowCurrency();
    auto const& store = QzoIapService::Instance();
    // The icon is already settled by now, but the label keeps its old text until the store can
    // name a real-money price.
    if (!purchase || (purchase->InAppPurchase() && !store.IAPManagerInitialized())) return;
    int const price = purchase->GetInputQuantity();
    costText->SetText(Worded(price == 0                  ? TranslationStore::GetText("free")
                             : purchase->InAppPurchase() ? store.GetLocalizedPrice(*purchase)
                                                         : TextFormatter::Cash(price)));
    ShowStrikethrough(price);
}

void PurchasePrice::ShowCurrency() {
    if (!currencyIcon) return;
    bool const shown = purchase && !purchase->InAppPurchase() && purchase->GetInputQuantity() > 0;
    currencyIcon->Owner().SetActive(shown);
    if (shown)
        ItemIconHelper::Instance().SetIcon(*currencyIcon,
                                           ItemIconDescriptor(purchase->InputItem, ItemIconHelper::SINGLE));
}

void PurchasePrice::ShowStrikethrough(int price) {
    if (!strikethroughText) return;
    // The former price is rounded up to the next hundred, less one. A price of 499 with a ratio of
    // 1.5 gives 748.5, then 800, then 799, which is shown. With a ratio of 1 it gives 499 again,
    // which is not above the price, so nothing is struck through. A purchase paid with an item
    // gets 0 and so shows none either.
    int const former = purchase && !purchase->InAppPurchase()
                           ? 0
                           : ToInteger<int>(std::ceil(savings.ValueRatio * static_cast<float>(price) / 100) * 100 - 1);
    strikethroughText->Owner().SetActive(former > price);
    if (former > price) strikethroughText->SetText(Worded(TextFormatter::UnlocalizedRealMoneyPrice(former)));
}

std::string PurchasePrice::Worded(std::string const& price) const {
    return formatKey.empty() ? price : TranslationStore::Format(formatKey, {price});
}
