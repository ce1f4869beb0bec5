// What the shop's lists offer to whom.
#pragma once
#include "data/refdata/Models.h"
#include "data/refdata/ReferenceStore.h"
#include "events/records/Segment.h"
#include "shop/records/ShopPlacements.h"

namespace Model {

struct Purchase;

struct StoreSegmentPurchase {
    int SegmentId = 0; // reported with the purchase
    std::string PurchaseReference;
    std::string BadgeTypeOverride;   // a name such as "Popular"
    std::string ShopPlacementString; // the view that shows it: Full, Streamlined, Mini or All

    std::shared_ptr<Model::Purchase const> Purchase() const;
    ShopPlacements ShopPlacement() const;
    StoreBadgeType BadgeTypeOverrideEnum() const;
    bool IsShopPlacementValid(ShopPlacements asked) const;
};

// Feeds "hard_currency_placement", "soft_currency_placement" or "item_producer_placement".
struct StoreSegment {
    std::string Reference;
    std::vector<StoreSegmentPurchase> SegmentPurchases;
    std::vector<Model::SegmentCriteria> SegmentCriteria; // all must hold
    std::string SegmentPlacement;                        // the list it feeds
    bool Enabled = false;
    int Priority = 0; // the smaller, the more it is preferred
};

}

template <> struct Describe<Model::StoreSegmentPurchase> {
    static constexpr std::string_view name = "StoreSegmentPurchase";
    static constexpr FieldList fields{
        Member<&Model::StoreSegmentPurchase::SegmentId>,
        Field{"purchase", &Model::StoreSegmentPurchase::PurchaseReference, To<Model::Purchase>},
        Member<&Model::StoreSegmentPurchase::BadgeTypeOverride>,
        Member<&Model::StoreSegmentPurchase::ShopPlacementString>,
    };
};

template <> struct Describe<Model::StoreSegment> {
    static constexpr std::string_view name = "StoreSegment";
    static constexpr FieldList fields{
        Member<&Model::StoreSegment::Reference>,       Member<&Model::StoreSegment::SegmentPurchases>,
        Member<&Model::StoreSegment::SegmentCriteria>, Member<&Model::StoreSegment::SegmentPlacement>,
        Member<&Model::StoreSegment::Enabled>,         Member<&Model::StoreSegment::Priority>,
    };
};

struct StoreSegmentStore : ReferenceStore<Model::StoreSegment> {};
