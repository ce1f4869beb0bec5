// The price of a purchase as a label. One in real money appears as soon as the store has named it.
#pragma once
#include "core/flow/EventListeningBehaviour.h"
#include "shop/records/Purchase.h"
#include "shop/store/SavingsDiscount.h"

class Text;
namespace Utilities {
class PrefabInstantiator;
}

class PurchasePrice : public EventListeningBehaviour {
public:
    // The text with that key takes the price as its value.
    void ShowCost(PurchaseStore::Row purchase, std::string langKeyToFormatPriceInto = {});
    // Beside it, struck through, what the same goods would cost without the savings: for real money only.
    void ShowCostWithStrikethrough(PurchaseStore::Row purchase, SavingsDiscount savings,
                                   std::string langKeyToFormatPriceInto = {});
    void ShowFreeCost();

    void OnEnable() override { Refresh(); }

private:
    friend struct Describe<PurchasePrice>;

    void Refresh();
    void ShowCurrency();
    void ShowStrikethrough(int price);
    std::string Worded(std::string const& price) const;

    Ref<Text> costText;
    Ref<Text> strikethroughText;
    Ref<Utilities::PrefabInstantiator> currencyIcon; // of what is paid with an item
    PurchaseStore::Row purchase;
    SavingsDiscount savings;
    std::string formatKey;
};
