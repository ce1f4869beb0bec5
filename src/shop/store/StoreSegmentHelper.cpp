/*
 * Works out what a player is offered in one list of the shop. The enabled segments of that
 * placement are tested against the player's stats, the one with the lowest priority number wins,
 * and its entries are narrowed to the view that asks. The segment ids come from the same narrowed
 * list. No result is kept, so a change in the stats counts at the next call.
 */
#include "shop/store/StoreSegmentHelper.h"

#include "core/collections/ListExtensions.h"
#include "core/texts/StringExtensions.h"
#include "player/PlayerStats.h"
#include "shop/MissingRow.h"
#include "shop/records/Purchase.h"
#include "shop/records/StoreViewInfo.h"

namespace Model {

std::shared_ptr<Purchase const> StoreSegmentPurchase::Purchase() const { return PurchaseStore::Get(PurchaseReference); }

ShopPlacements StoreSegmentPurchase::ShopPlacement() const {
    return StringExtensions::ParseEnum<ShopPlacements>(ShopPlacementString);
}

StoreBadgeType StoreSegmentPurchase::BadgeTypeOverrideEnum() const {
    return StringExtensions::ParseEnum<StoreBadgeType>(BadgeTypeOverride);
}

bool StoreSegmentPurchase::IsShopPlacementValid(ShopPlacements asked) const {
    // None fits no entry, not even one marked All. An entry marked All fits every other view, but
    // a caller that asks for All gets just the entries marked All, not those marked Mini or Full.
    return asked != ShopPlacements::None && (ShopPlacement() == ShopPlacements::All || ShopPlacement() == asked);
}

ShopPlacements StoreViewInfo::ShopPlacement() const {
    return StringExtensions::ParseEnum<ShopPlacements>(ShopPlacementString);
}

}

namespace StoreSegmentHelper {

StoreSegmentStore::Row GetSegmentForShop(std::string_view segmentPlacement, PlayerStats const& stats) {
    auto const holds = [&](Model::SegmentCriteria const& criterion) { return criterion.FulfillsCriteria(stats); };
    auto const fitting = StoreSegmentStore::All([&](Model::StoreSegment const& segment) {
        // A segment without criteria fits every player, as all_of is true for an empty list.
        return segment.Enabled && segment.SegmentPlacement == segmentPlacement &&
               std::ranges::all_of(segment.SegmentCriteria, holds);
    });
    // Of two fitting segments with priorities 5 and 2, the one with 2 is taken.
    return ListExtensions::MinItem(fitting, [](auto const& segment) { return segment->Priority; });
}

std::vector<Model::StoreSegmentPurchase>
GetSegmentPurchasesForShop(std::string_view segmentPlacement, PlayerStats const& stats, Model::ShopPlacements view) {
    auto const segment = GetSegmentForShop(segmentPlacement, stats);
    if (!segment) return {};
    return ListExtensions::Filter(segment->SegmentPurchases, [&](Model::StoreSegmentPurchase const& entry) {
        // The gap is logged before the view is checked, so an entry meant for another view is
        // reported too.
        if (!entry.Purchase()) LogMissingRow("purchase", entry.PurchaseReference);
        return entry.Purchase() && entry.IsShopPlacementValid(view);
    });
}

int GetSegmentIdForShop(std::string_view segmentPlacement, PlayerStats const& stats, Model::ShopPlacements view) {
    auto const entries = GetSegmentPurchasesForShop(segmentPlacement, stats, view);
    // The id is read from an entry, so a fitting segment with nothing for this view also yields
    // -1.
    return entries.empty() ? -1 : entries.front().SegmentId;
}

int ReportedSegmentId() {
    return GetSegmentIdForShop(HardCurrencyPlacement, *PlayerStats::GetUserInstance(), Model::ShopPlacements::All);
}

}
