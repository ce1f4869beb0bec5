// Purchases bring dice, dice bring points, and points move the player along a path of rewards.
#pragma once
#include "data/refdata/Models.h"
#include "data/refdata/ReferenceStore.h"
#include "events/records/Segment.h"
#include "rewards/records/ItemAmountWithData.h"
#include "shop/records/Purchase.h"

namespace Model {

struct DiceEventRewards {
    int PointsThreshold = 0;
    ItemAmountWithData Rewards;
};

struct DiceEvent {
    // For one roll; the upper one is excluded.
    static constexpr int MIN_ROLL = 1;
    static constexpr int MAX_ROLL = 6;

    std::string Reference;
    std::string DynamicEventReference;
    std::vector<std::string> DiceEventSourcesReference;
    int RollToPointScale = 0; // points for each pip
    std::vector<DiceEventRewards> Rewards;
    bool Enabled = false;

    // The end of the path, and the next reward on it; none when there is no such.
    DiceEventRewards const* MaxTierReward() const;
    DiceEventRewards const* GetNextRewardTier(int progress) const;
    std::vector<DiceEventRewards> OrderedRewards() const;
};

struct DicePerPurchases {
    std::vector<PurchaseCollection> AffectedPurchases;
    int DiceCount = 0;

    bool Contains(Purchase const& purchase) const;
};

struct DiceEventSources {
    std::string Reference;
    std::vector<Model::DicePerPurchases> DicePerPurchases; // the first that lists a purchase counts
    Model::Segment Segment;
};

}

template <> struct Describe<Model::DiceEventRewards> {
    static constexpr std::string_view name = "DiceEventRewards";
    static constexpr FieldList fields{
        Field{"points_threshold", &Model::DiceEventRewards::PointsThreshold},
        Field{"rewards", &Model::DiceEventRewards::Rewards},
    };
};

template <> struct Describe<Model::DiceEvent> {
    static constexpr std::string_view name = "DiceEvent";
    static constexpr FieldList fields{
        Field{"reference", &Model::DiceEvent::Reference},
        Field{"dynamic_event", &Model::DiceEvent::DynamicEventReference, To<Model::DynamicEvent>},
        Field{"dice_event_sources", &Model::DiceEvent::DiceEventSourcesReference, To<Model::DiceEventSources>},
        Field{"roll_to_point_scale", &Model::DiceEvent::RollToPointScale},
        Field{"rewards", &Model::DiceEvent::Rewards},
        Field{"enabled", &Model::DiceEvent::Enabled},
    };
};

template <> struct Describe<Model::DicePerPurchases> {
    static constexpr std::string_view name = "DicePerPurchases";
    static constexpr FieldList fields{
        Field{"affected_purchases", &Model::DicePerPurchases::AffectedPurchases},
        Field{"dice_count", &Model::DicePerPurchases::DiceCount},
    };
};

template <> struct Describe<Model::DiceEventSources> {
    static constexpr std::string_view name = "DiceEventSources";
    static constexpr FieldList fields{
        Field{"reference", &Model::DiceEventSources::Reference},
        Field{"dice_per_purchases", &Model::DiceEventSources::DicePerPurchases},
        Field{"segment", &Model::DiceEventSources::Segment},
    };
};

struct DiceEventStore : ReferenceStore<Model::DiceEvent> {};
struct DiceEventSourcesStore : ReferenceStore<Model::DiceEventSources> {};
