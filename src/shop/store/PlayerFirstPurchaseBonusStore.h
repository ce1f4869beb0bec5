// For each purchase that gives more the first time: whether the player still has that first time ahead.
#pragma once
#include "core/collections/OrderedMap.h"
#include "data/local/PagedCollections.h"

namespace Model {

class PlayerFirstPurchaseBonusStore {
public:
    static constexpr int PLAYERDATA_PAGES_TO_USE = 1;

    static void Load(bool force = false);
    static void Unload();
    static bool Loaded() { return Instance() != nullptr; }
    // None until loaded.
    static PlayerFirstPurchaseBonusStore* Instance();

    bool BonusAvailableForPurchase(std::string const& purchaseReference) const;
    void ClaimBonusForPurchase(std::string const& purchaseReference);

    static void DebugResetFirstPurchaseBonuses();

    PlayerFirstPurchaseBonusStore();

private:
    void ReadEntries();
    void AddNewBonuses();
    void WriteAllEntries();

    PlayerDataStringCollection rawEntries;
    OrderedMap<std::string, bool> bonusAvailable;
};

}
