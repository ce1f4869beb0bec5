// For some days purchases bring a bonus that is drawn by chance.
#pragma once
#include "data/refdata/Models.h"
#include "data/refdata/ReferenceStore.h"
#include "events/records/Segment.h"

namespace Model {

struct SpecialShopEventSegment;

struct SpecialShopEvent {
    std::string Reference;
    std::string DynamicEventReference;
    std::vector<std::string> SpecialShopEventSegmentsReference;
    bool Enabled = false;

    // None when no segment is for the player. Here predictions of the server have no say of their own.
    std::shared_ptr<SpecialShopEventSegment const> GetBestFittingSegment(PlayerStats const& stats) const;
};

struct SpecialShopEventSegment {
    std::string Reference;
    std::vector<Model::SegmentCriteria> SegmentCriteria; // all must hold
    std::string SpecialShopEventBonusReference;
    int Priority = 0; // the smaller, the more it is preferred
    bool Enabled = false;
};

struct SpecialShopEventPools {
    int MinPercent = 0;
    int MaxPercent = 0; // included
    int Weight = 0;
};

struct SpecialShopEventBonus {
    std::string Reference;
    std::vector<std::string> PurchasesReference;
    std::vector<SpecialShopEventPools> PercentagePools;

    bool AffectsPurchase(Purchase const& purchase) const;
    // The least and the most that can come.
    int MinPoolPercent() const;
    int MaxPoolPercent() const;
    // What the player is told: both in percent of all that he buys. What members get on top of it brings no bonus.
    std::pair<int, int> PercentRangeOf(Purchase const& purchase) const;
    std::pair<int, int> PercentRangeOfAll() const;
    // 0.25 is 25 % more.
    float GenerateRandomBonusMultiplier() const;
};

}

template <> struct Describe<Model::SpecialShopEvent> {
    static constexpr std::string_view name = "SpecialShopEvent";
    static constexpr FieldList fields{
        Member<&Model::SpecialShopEvent::Reference>,
        Field{"dynamic_event", &Model::SpecialShopEvent::DynamicEventReference, To<Model::DynamicEvent>},
        Field{"special_shop_event_segments", &Model::SpecialShopEvent::SpecialShopEventSegmentsReference,
              To<Model::SpecialShopEventSegment>},
        Member<&Model::SpecialShopEvent::Enabled>,
    };
};

template <> struct Describe<Model::SpecialShopEventSegment> {
    static constexpr std::string_view name = "SpecialShopEventSegment";
    static constexpr FieldList fields{
        Member<&Model::SpecialShopEventSegment::Reference>,
        Member<&Model::SpecialShopEventSegment::SegmentCriteria>,
        Field{"special_shop_event_bonus", &Model::SpecialShopEventSegment::SpecialShopEventBonusReference,
              To<Model::SpecialShopEventBonus>},
        Member<&Model::SpecialShopEventSegment::Priority>,
        Member<&Model::SpecialShopEventSegment::Enabled>,
    };
};

template <> struct Describe<Model::SpecialShopEventPools> {
    static constexpr std::string_view name = "SpecialShopEventPools";
    static constexpr FieldList fields{
        Member<&Model::SpecialShopEventPools::MinPercent>,
        Member<&Model::SpecialShopEventPools::MaxPercent>,
        Member<&Model::SpecialShopEventPools::Weight>,
    };
};

template <> struct Describe<Model::SpecialShopEventBonus> {
    static constexpr std::string_view name = "SpecialShopEventBonus";
    static constexpr FieldList fields{
        Member<&Model::SpecialShopEventBonus::Reference>,
        Field{"purchases", &Model::SpecialShopEventBonus::PurchasesReference, To<Model::Purchase>},
        Member<&Model::SpecialShopEventBonus::PercentagePools>,
    };
};

struct SpecialShopEventStore : ReferenceStore<Model::SpecialShopEvent> {};
struct SpecialShopEventSegmentStore : ReferenceStore<Model::SpecialShopEventSegment> {};
struct SpecialShopEventBonusStore : ReferenceStore<Model::SpecialShopEventBonus> {};
