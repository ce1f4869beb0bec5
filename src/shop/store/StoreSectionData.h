// One section of a view of the shop.
#pragma once
#include "shop/records/ShopPlacements.h"

#include <string>

struct StoreSectionData {
    std::string Currency; // or "offer", "daily_deal"
    bool IsInMiniStore = false;
    bool EligibleToShowAdFreeBanner = false;
    bool ShowHeader = false;
    Model::ShopPlacements ShopPlacement = Model::ShopPlacements::Full;

    bool operator==(StoreSectionData const&) const = default;
};
