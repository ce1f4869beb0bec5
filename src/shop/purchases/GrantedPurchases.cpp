/*
 * Keeps the ids of granted payments in one player record, oldest first. Add and the queries each
 * fetch that record through ReadGrantedPurchases and hold no copy between calls.
 */
#include "shop/purchases/GrantedPurchases.h"

#include "data/local/PlayerData.h"

namespace {

struct GrantedIds {
    std::string Purchase;
    std::string Transaction;
};

struct GrantedPurchaseList : PlayerRecord<GrantedPurchaseList> {
    static constexpr std::size_t capacity = 100;

    GrantedPurchaseList()
        : PlayerRecord("granted_purchases") {}

    std::vector<GrantedIds> Entries;
};

}

template <> struct Describe<GrantedIds> {
    static constexpr FieldList fields{Field{"purchase_id", &GrantedIds::Purchase},
                                      Field{"transaction_id", &GrantedIds::Transaction}};
};
template <> struct Describe<GrantedPurchaseList> {
    static constexpr std::string_view model = "granted_purchases";
    static constexpr FieldList fields{Member<&GrantedPurchaseList::Entries>};
};

static std::shared_ptr<GrantedPurchaseList> ReadGrantedPurchases() {
    // The empty record serves twice: it supplies the reference to read by, and it is the fallback
    // handed to the read.
    auto const empty = std::make_shared<GrantedPurchaseList>();
    return PlayerData::Read(empty->Reference, empty);
}

void GrantedPurchases::Add(Com::Tarv::Iap::Purchase const& purchase) {
    auto const list = ReadGrantedPurchases();
    list->Entries.push_back({purchase.PurchaseId, purchase.ProviderTransactionId});
    // The 101st entry pushes out the first, so the list stays at 100. A payment that has dropped
    // out is no longer recognised.
    if (list->Entries.size() > GrantedPurchaseList::capacity) list->Entries.erase(list->Entries.begin());
    list->Write();
}

bool GrantedPurchases::Contains(Com::Tarv::Iap::Purchase const& purchase) {
    return std::ranges::any_of(ReadGrantedPurchases()->Entries, [&](GrantedIds const& ids) {
        // An empty transaction id must not count, or two payments that both lack one would pass
        // for the same.
        return ids.Purchase == purchase.PurchaseId ||
               (!ids.Transaction.empty() && ids.Transaction == purchase.ProviderTransactionId);
    });
}

bool GrantedPurchases::IsUploaded(Com::Tarv::Iap::Purchase const& purchase) {
    // The list is a single record, so a newer payment that still waits for its upload makes the
    // answer false for older ones too.
    return Contains(purchase) && PlayerData::IsClean(*ReadGrantedPurchases());
}
