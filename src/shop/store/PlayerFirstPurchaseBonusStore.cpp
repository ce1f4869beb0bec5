/*
 * Remembers, for each purchase with a first-time bonus, whether the player can still have it: a
 * map from purchase reference to flag, backed by JSON strings in the player's data. Construction
 * reads the saved strings, then adds catalogue purchases that are not yet known. A claim turns one
 * flag off and saves the whole map again. The single instance lives in the run state, and it only
 * learns of new bonuses while being built, so the purchase catalogue has to be there before Load.
 */
#include "shop/store/PlayerFirstPurchaseBonusStore.h"

#include "core/collections/JsonPayload.h"
#include "core/diagnostics/Log.h"
#include "core/texts/Format.h"
#include "data/local/Transaction.h"
#include "engine/frame/RunState.h"
#include "shop/records/Purchase.h"

namespace {

struct PurchaseBonusData {
    std::string PurchaseReference;
    bool BonusAvailable = false;

    // An empty catalogue is one that failed to load; it must not renew what was used.
    bool ShouldBePurged() const { return PurchaseStore::Count() > 0 && !PurchaseStore::Contains(PurchaseReference); }
};

using LoadedBonuses = std::optional<Model::PlayerFirstPurchaseBonusStore>;
constexpr int bonusCapacity = Model::PlayerFirstPurchaseBonusStore::PLAYERDATA_PAGES_TO_USE * PlayerData::MAX_KEYS;

void ReportTooManyBonuses(std::size_t bonusesInCatalogue) {
    Com::Tarv::Utilities::Log::Exception(
        "PlayerFirstPurchaseBonusStore.Load",
        Format("Attempting to register a new purchase to PlayerFirstPurchaseBonusStore, but the store has reached "
               "capacity for this player. The maximum number of purchases that can be registered is {0}, and there is "
               "currently {1} purchases with bonuses defined in refdata. Note that any purchase which has ever had a "
               "bonus defined will be kept in this store permanently (unless the purchase is removed from refdata). To "
               "raise this limit, increase `PlayerFirstPurchaseBonusStore.PLAYERDATA_PAGES_TO_USE`. Any purchase which "
               "cannot be added will simply be ineligible for a bonus until it can be added to this store.",
               {bonusCapacity, bonusesInCatalogue}));
}

}

// These names are the keys of the saved JSON. After a rename, what players have stored would no
// longer yield a reference and would be logged as unreadable.
template <> struct Describe<PurchaseBonusData> {
    static constexpr FieldList fields{Field{"PurchaseReference", &PurchaseBonusData::PurchaseReference},
                                      Field{"BonusAvailable", &PurchaseBonusData::BonusAvailable}};
};

namespace Model {

// Nothing is written here: an entry that is missing means the same as one that is still available.
PlayerFirstPurchaseBonusStore::PlayerFirstPurchaseBonusStore()
    : rawEntries("first_purchase_bonuses", PLAYERDATA_PAGES_TO_USE) {
    // Saved entries go in first: they take their places before new purchases compete for the
    // capacity, and AddNewBonuses then skips what is already known.
    ReadEntries();
    AddNewBonuses();
}

void PlayerFirstPurchaseBonusStore::Load(bool force) {
    if (force || !Loaded()) RunState<LoadedBonuses>().emplace();
}

void PlayerFirstPurchaseBonusStore::Unload() { RunState<LoadedBonuses>().reset(); }

// Points into the run state itself, so the pointer must not be kept across Unload or a forced
// Load.
PlayerFirstPurchaseBonusStore* PlayerFirstPurchaseBonusStore::Instance() {
    auto& loaded = RunState<LoadedBonuses>();
    return loaded ? &*loaded : nullptr;
}

// An unknown reference counts as no bonus. That covers purchases without a multiplier and those
// that found no room.
bool PlayerFirstPurchaseBonusStore::BonusAvailableForPurchase(std::string const& purchaseReference) const {
    bool const* available = bonusAvailable.get_if(purchaseReference);
    return available && *available;
}

void PlayerFirstPurchaseBonusStore::ClaimBonusForPurchase(std::string const& purchaseReference) {
    if (!BonusAvailableForPurchase(purchaseReference)) return;
    // Set to false, not erased: an erased reference would be added as available again on the next
    // load.
    bonusAvailable[purchaseReference] = false;
    WriteAllEntries();
}

void PlayerFirstPurchaseBonusStore::DebugResetFirstPurchaseBonuses() {
    if (Loaded()) Instance()->rawEntries.Clear();
    Load(true);
}

void PlayerFirstPurchaseBonusStore::ReadEntries() {
    // If a reference was saved twice, the later entry wins. Purged entries are merely left out of
    // the map here; they leave the saved data with the next WriteAllEntries.
    for (auto const& text : rawEntries.AsList()) {
        auto const entry = JsonPayload::Parse<PurchaseBonusData>(text);
        if (!entry || entry->PurchaseReference.empty())
            Com::Tarv::Utilities::Log::Exception("PlayerFirstPurchaseBonusStore.Load", "Unreadable entry: " + text);
        else if (!entry->ShouldBePurged())
            bonusAvailable.insert_or_assign(entry->PurchaseReference, entry->BonusAvailable);
    }
}

void PlayerFirstPurchaseBonusStore::AddNewBonuses() {
    auto const withBonus = PurchaseStore::All([](Purchase const& row) { return row.FirstPurchaseMultiplier > 0; });
    for (auto const& purchase : withBonus) {
        if (bonusAvailable.contains(purchase->Reference)) continue;
        // Checked before inserting, so the map never grows past the capacity through this loop.
        // The first purchase without room ends it.
        if (static_cast<int>(bonusAvailable.size()) >= bonusCapacity) return ReportTooManyBonuses(withBonus.size());
        bonusAvailable.insert_or_assign(purchase->Reference, true);
    }
}

void PlayerFirstPurchaseBonusStore::WriteAllEntries() {
    // Clearing and adding again belong together: the commit comes last, once the full set is in
    // place.
    Com::Tarv::Sqlite::Transaction transaction;
    rawEntries.Clear();
    for (auto const& [reference, available] : bonusAvailable)
        rawEntries.Add(JsonSerializable::Serialize(PurchaseBonusData{reference, available}));
    transaction.Commit();
}

}
