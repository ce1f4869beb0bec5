// Purchases bring dice, dice bring points, and points move the player along a path of rewards.
#pragma once
#include "data/refdata/Models.h"
#include "data/refdata/ReferenceStore.h"
#include "events/records/Segment.h"
#include "rewards/records/ItemAmountWithData.h"
#include "shop/records/Purchase.h"

namespace Model {

struct DiceEventRewards {
    // Counted from the start of the path, not from the tier before.
    int PointsThreshold = 0;
    ItemAmountWithData Rewards;
};

struct DiceEvent {
    // For one roll; the upper one is excluded.
    static constexpr int MIN_ROLL = 1;
    static constexpr int MAX_ROLL = 6;

    std::string Reference;
    // Names the live event that supplies the start, the end and the player's progress.
    std::string DynamicEventReference;
    // Candidates for different players; the one whose segment fits best is chosen at enrolment and
    // then recorded.
    std::vector<std::string> DiceEventSourcesReference;
    // At 10, one roll brings between 10 and 50 points.
    int RollToPointScale = 0; // points for each pip
    // Without any, nobody is enrolled, because the path would have no end.
    std::vector<DiceEventRewards> Rewards;
    // Switching it off also ends the part of players who are already enrolled.
    bool Enabled = false;

    // The end of the path, and the next reward on it; none when there is no such.
    DiceEventRewards const* MaxTierReward() const;
    DiceEventRewards const* GetNextRewardTier(int progress) const;
    // A sorted copy; tiers with the same threshold keep their order from the data. Positions in it
    // are what the log of granted rewards reports.
    std::vector<DiceEventRewards> OrderedRewards() const;
};

struct DicePerPurchases {
    std::vector<PurchaseCollection> AffectedPurchases;
    // For the purchase as a whole; it is not multiplied by a quantity.
    int DiceCount = 0;

    bool Contains(Purchase const& purchase) const;
};

struct DiceEventSources {
    std::string Reference;
    std::vector<Model::DicePerPurchases> DicePerPurchases; // the first that lists a purchase counts
    // Picks the players this set is meant for. Its Enabled flag is checked again during the event,
    // and switching it off stops dice from purchases and the rolling.
    Model::Segment Segment;
};

}

template <> struct Describe<Model::DiceEventRewards> {
    static constexpr std::string_view name = "DiceEventRewards";
    static constexpr FieldList fields{
        Member<&Model::DiceEventRewards::PointsThreshold>,
        Member<&Model::DiceEventRewards::Rewards>,
    };
};

template <> struct Describe<Model::DiceEvent> {
    static constexpr std::string_view name = "DiceEvent";
    // The two links are given their names by hand, since the data calls them differently from the
    // members.
    static constexpr FieldList fields{
        Member<&Model::DiceEvent::Reference>,
        Field{"dynamic_event", &Model::DiceEvent::DynamicEventReference, To<Model::DynamicEvent>},
        Field{"dice_event_sources", &Model::DiceEvent::DiceEventSourcesReference, To<Model::DiceEventSources>},
        Member<&Model::DiceEvent::RollToPointScale>,
        Member<&Model::DiceEvent::Rewards>,
        Member<&Model::DiceEvent::Enabled>,
    };
};

template <> struct Describe<Model::DicePerPurchases> {
    static constexpr std::string_view name = "DicePerPurchases";
    static constexpr FieldList fields{
        Member<&Model::DicePerPurchases::AffectedPurchases>,
        Member<&Model::DicePerPurchases::DiceCount>,
    };
};

template <> struct Describe<Model::DiceEventSources> {
    static constexpr std::string_view name = "DiceEventSources";
    static constexpr FieldList fields{
        Member<&Model::DiceEventSources::Reference>,
        Member<&Model::DiceEventSources::DicePerPurchases>,
        Member<&Model::DiceEventSources::Segment>,
    };
};

// Get may come back empty for an unknown reference, so callers test the row before they use it.
struct DiceEventStore : ReferenceStore<Model::DiceEvent> {};
struct DiceEventSourcesStore : ReferenceStore<Model::DiceEventSources> {};
