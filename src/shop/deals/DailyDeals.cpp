/*
 * Answers questions about the player's last recorded deals and marks them as purchased when a
 * grant comes in. The deals are read from the store at each call, and MarkAsSoldOut writes them
 * back after changing them. Sorted instead takes the deals it is handed and orders a copy of their
 * list, with one key per deal made from price and output type.
 */
#include "shop/deals/DailyDeals.h"

#include "core/collections/ListExtensions.h"
#include "data/settings/SettingsStore.h"
#include "lobby/cosmetics/CosmeticItemSources.h"
#include "rewards/records/Item.h"
#include "shop/deals/PlayerHighlightedPurchaseStore.h"
#include "shop/purchases/PurchaseGrants.h"
#include "shop/records/Purchase.h"

namespace DailyDeals {
namespace {

namespace DealStore = Model::PlayerHighlightedPurchaseStore;

// Only the first output decides. Unknown items and types outside the list give 0, hard currency
// gives 1, and the list follows from 2: Expert has index 1 and gets 3.
int OutputItemTypeOrder(Model::Purchase const& purchase) {
    auto const item = ItemStore::Get(ListExtensions::First(purchase.Output).ItemReference);
    if (!item) return 0;
    if (item->Reference == ItemStore::HARD_CURRENCY) return 1;
    using enum Model::Item::Types;
    static std::vector const order{PowerUp, Expert, RandomCard, Cosmetic, GiftBox};
    int const place = ListExtensions::IndexOf(order, item->Type);
    return place < 0 ? 0 : place + 2;
}

// Each currency has a rank of its own: amounts of two of them can't be compared.
std::pair<int, std::string> InputItemTypeOrder(std::string const& item) {
    if (item.empty() || item == ItemStore::SOFT_CURRENCY) return {0, ""};
    if (item == ItemStore::HARD_CURRENCY) return {1, ""};
    if (item == ItemStore::IAP) return {2, ""};
    return {3, item};
}

}

void MarkAsSoldOut(PurchaseGrant& grant) {
    auto deals = DealStore::LastRecordedCurrentlyHighlightedPurchases();
    auto const sold = ListExtensions::Filter(deals.HighlightedPurchases(), [&](auto const& deal) {
        return deal->PurchaseModelReference == grant.Purchase.Reference;
    });
    if (sold.empty()) return;
    // Several deals can share one purchase, which counts as sold out only when all of them are
    // purchased. A repeat is then postponed and nothing is written, but one that carries a Payment
    // goes through.
    bool const soldOut = std::ranges::all_of(sold, [&](auto const& deal) { return deals.IsPurchased(*deal); });
    if (soldOut && !grant.Payment && grant.Request.HighlightedPurchaseIndex) {
        grant.Postponed = true;
        return;
    }
    for (auto const& deal : sold) deals.SetIsPurchased(*deal, true);
    DealStore::WriteCurrentlyHighlightedPurchases(deals);
    Model::CosmeticItemSources::RememberSource(grant.Rewards.GrantedItems, grant.Purchase.Reference);
}

int CountFree() {
    auto const deals = DealStore::LastRecordedCurrentlyHighlightedPurchases();
    return ListExtensions::CountWhere(deals.HighlightedPurchases(), [&](auto const& deal) {
        return !deals.IsPurchased(*deal) && deal->PurchaseModel()->GetInputQuantity() == 0;
    });
}

bool AreNew() {
    return DealStore::HasLastRecordedHighlightedPurchase() &&
           DealStore::IsHighlightedPurchasesUnviewed(DealStore::LastRecordedCurrentlyHighlightedPurchases());
}

Model::HighlightedPurchaseList Sorted(Model::PlayerHighlightedPurchases const& deals) {
    bool const byPrice = SettingsStore::GetBool(Model::Settings::DAILY_DEALS_SORT_BY_PRICE);
    bool const byType = SettingsStore::GetBool(Model::Settings::DAILY_DEALS_SORT_BY_TYPE);
    auto sorted = deals.HighlightedPurchases();
    // Price goes before type, and a setting that is off gives all deals the same key part; with
    // both off, the stable sort keeps their order. By price, a free deal has currency rank -1,
    // ahead of soft currency at 0, and 900 soft currency comes before 5 hard currency.
    std::ranges::stable_sort(sorted, {}, [=](auto const& deal) {
        auto const purchase = deal->PurchaseModel();
        int const price = purchase->GetInputQuantity();
        auto const currency = price == 0 ? std::pair(-1, std::string()) : InputItemTypeOrder(purchase->InputItem);
        return std::tuple(byPrice ? std::tuple(currency, price) : std::tuple(std::pair(0, std::string()), 0),
                          byType ? OutputItemTypeOrder(*purchase) : 0);
    });
    return sorted;
}

}
