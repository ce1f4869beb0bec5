// The producers that a currency section of the shop lists: those the player owns first, then from the cheapest on.
#pragma once
#include "shop/records/ItemProducer.h"
#include "shop/records/Purchase.h"
#include "shop/store/SavingsDiscount.h"
#include "shop/store/StoreSectionData.h"

struct ItemProducerListing {
    PurchaseStore::Row Purchase;
    ItemProducerStore::Row ItemProducer;
    ::SavingsDiscount SavingsDiscount{};
    StoreBadgeType BadgeType = StoreBadgeType::None;
    bool IsPurchaseFromAvailableSegment = false;

    // Without those that are neither owned nor on sale to this player.
    static std::vector<ItemProducerListing> ForSection(StoreSectionData const& section);
};
