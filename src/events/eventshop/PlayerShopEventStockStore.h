// What the player has bought in the shop of an event. There is one record, which the next event's shop takes over.
#pragma once
#include "events/eventshop/records/ShopEventRewardTier.h"

// How many of one thing there were, and are.
struct ShopItemStock {
    bool IsInfinite = false;
    int AmountBought = 0;
    int OriginalStock = 0;

    int RemainingStock() const { return IsInfinite ? OriginalStock : OriginalStock - AmountBought; }
    bool SoldOut() const { return !IsInfinite && RemainingStock() < 1; }
};

namespace PlayerShopEventStockStore {

using Tiers = std::vector<Model::ShopEventRewardTier>;

void Load(bool force = false);
void Unload();

// Empty before the first shop.
std::string GetActiveEvent();
// All shelves are full again.
void InitializeForNewEvent(std::string const& eventReference, Tiers const& tiers);

// A thing without a counter is sold out.
ShopItemStock GetStock(Model::ShopEventRewardTier const& tier);
void RecordQuantityBought(Model::ShopEventRewardTier const& tier, int quantity);

// How many different things the player could afford when he last looked.
int GetNumSeenUniqueItemsAbleToAfford();
void UpdateNumSeenUniqueItemsAbleToAfford(int number);

}
