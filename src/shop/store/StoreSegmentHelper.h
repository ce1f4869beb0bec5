// The shop does not list the whole catalogue: for each of its lists, the segment that fits the player best says what is
// on sale.
#pragma once
#include "shop/records/StoreSegment.h"

class PlayerStats;

namespace StoreSegmentHelper {

inline constexpr std::string_view HardCurrencyPlacement = "hard_currency_placement";
inline constexpr std::string_view SoftCurrencyPlacement = "soft_currency_placement";
inline constexpr std::string_view ItemProducerPlacement = "item_producer_placement";
inline std::vector<std::string_view> GetAllPlacements() { return {HardCurrencyPlacement, SoftCurrencyPlacement}; }

// None when no segment fits.
StoreSegmentStore::Row GetSegmentForShop(std::string_view segmentPlacement, PlayerStats const& stats);
// Every entry of the list has its purchase.
std::vector<Model::StoreSegmentPurchase>
GetSegmentPurchasesForShop(std::string_view segmentPlacement, PlayerStats const& stats, Model::ShopPlacements view);
// -1 when that list is empty.
int GetSegmentIdForShop(std::string_view segmentPlacement, PlayerStats const& stats, Model::ShopPlacements view);

// The one that is reported with the signed-in player's purchases and stamps.
int ReportedSegmentId();

}
